#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"
#include "Engine/Services/Topic.h"

class BankDef;
class DynamicTexts;
class Language;
class Scrivo;
class TimeUtility;
class UnseenPrizes;
class UserWallet;
struct DoneWalletUpdate;
struct IOnlineTime;
struct RewardFlight;

// The number of hearts, and beside it the time until the next one, the time for which they are unlimited, or "Full".
class HeartTimer : public Component
{
public:
    void Created() override;
    void OnEnabled() override { _isStale = true; }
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

    Service<const BankDef> _bankDef;
    Service<UserWallet> _wallet;
    Service<const UnseenPrizes> _unseenPrizes;
    Service<const DynamicTexts> _texts;
    Service<const Language> _language;
    Service<TimeUtility> _timeUtility;
    Service<Topic<DoneWalletUpdate>> _walletUpdates;
    Service<Topic<RewardFlight>> _flights;
    Service<const IOnlineTime> _onlineTime;

    int _previousHeart = -1;
    bool _isHeldBack = false;  // hearts are on their way here
    bool _isStale = false;     // it has been out of sight, or its time has run out: the next frame may know more
};
