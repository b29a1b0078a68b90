#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"
#include "Engine/Services/Topic.h"

class Language;
class Scrivo;
class UnseenPrizes;
class UserWallet;
struct DoneWalletUpdate;
struct RewardFlight;

// Shows one amount of the wallet. While a reward flies to it, it shows what has landed so far.
class WalletCounter : public Component
{
public:
    Topic<int> Changed;  // the number now shown, for a bar that follows it

    int Shown() const { return _shown; }
    bool IsHeldBack() const { return _isHeldBack; }
    void SetCurrency(std::string id);

    void HoldBack(int64_t amount);  // shows the wallet without this amount, and stops following it
    void Release();                 // follows the wallet again

    void Created() override;
    void OnEnabled() override { Refresh(); }
    void Fields(FieldList& f) override;

private:
    void OnRewardFlight(const RewardFlight& flight);
    void Refresh();
    int64_t Seen() const;  // the wallet, without the prizes that wait to be shown
    void Show(int64_t amount);

    std::string _currency;
    Ref<Scrivo> _label;              // none: it only publishes Changed
    Ref<SceneObject> _hiddenAtZero;  // optional
    Service<UserWallet> _wallet;
    Service<const UnseenPrizes> _unseenPrizes;
    Service<Language> _language;
    Service<Topic<DoneWalletUpdate>> _walletUpdates;
    Service<Topic<RewardFlight>> _flights;
    int _shown = 0;
    bool _isHeldBack = false;
};
