#pragma once
#include "Meta/Merge/Dialogs/MergeLockDialog.h"
#include "Meta/Merge/Screen/MergeDialog.h"

class UserWallet;
struct MergeScreenClosed;
struct SceneRoots;
struct SwitchTabIndex;

// Lives on the home page's merge button and opens the merge screen: at a tap, and for a negative SwitchTabIndex.
class MergeButtonTap : public Component
{
public:
    static constexpr int UnlockLevel = 1;  // levels won

    void Created() override;

private:
    Task<> BtnMergeClicked();

    Service<UserWallet> _wallet;
    Service<MergeDialog::Factory> _mergeFactory;
    Service<MergeLockDialog::Factory> _lockFactory;
    Service<SceneRoots> _roots;
    Service<Topic<SwitchTabIndex>> _switchTab;
    Service<Topic<MergeScreenClosed>> _screenClosed;

    Ref<Component> _opened;
};
