#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"
#include "Engine/Services/Topic.h"

class BankDef;
class DynamicTexts;
class Language;
class Scrivo;
class TimeUtility;
class UserWallet;
struct DoneWalletUpdate;
struct IOnlineTime;

// The number of hearts, and beside it the time until the next one, the time for which they are unlimited, or "Full".
class HeartTimer : public Component
{
public:
    void Init(const BankDef& bankDef, UserWallet& wallet, const DynamicTexts& texts, const Language& language,
        TimeUtility& timeUtility, Topic<DoneWalletUpdate>& walletUpdates, const IOnlineTime& onlineTime);
    void Started() override { Refresh(); }
    void Update() override;
    void Fields(FieldList& f) override;

private:
    void Refresh();
    void SetHeart(int count);
    std::string GetTimeString(int64_t seconds) const;

    Ref<Scrivo> _txtHeartTimer;
    Ref<Scrivo> _txtHeart;           // optional
    Ref<SceneObject> _infiniteIcon;  // optional: takes the place of the number
    int _previousHeart = -1;

    const BankDef* _bankDef = nullptr;
    UserWallet* _wallet = nullptr;
    const DynamicTexts* _texts = nullptr;
    const Language* _language = nullptr;
    TimeUtility* _timeUtility = nullptr;
    Topic<DoneWalletUpdate>* _walletUpdates = nullptr;
    const IOnlineTime* _onlineTime = nullptr;
};
