#pragma once

#include "Meta/Merge/Dialogs/MergeLockDialog.h"
#include "Meta/Merge/Screen/MergeDialog.h"

class LoadingPanel;
class UserWallet;
struct SwitchTabIndex;

// Lives on the home page's merge button and opens the merge screen: at a tap, and for a negative SwitchTabIndex.
class MergeRoad : public Component
{
public:
    static constexpr int UnlockLevel = 1;  // levels won

    void Init(UserWallet& wallet, LoadingPanel& loading, MergeDialog::Factory& mergeFactory,
        MergeLockDialog::Factory& lockFactory, Topic<SwitchTabIndex>& switchTab);
    void Created() override;

private:
    Task<> BtnMergeClicked();

    Ref<Component> _opened;
    UserWallet* _wallet = nullptr;
    LoadingPanel* _loading = nullptr;
    MergeDialog::Factory* _mergeFactory = nullptr;
    MergeLockDialog::Factory* _lockFactory = nullptr;
    Topic<SwitchTabIndex>* _switchTab = nullptr;
};
