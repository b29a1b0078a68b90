#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Engine/Services/Topic.h"
#include "Meta/Merge/Gems/GemInfoDialog.h"

class Scrivo;
class UserWallet;
struct SwitchTabIndex;

// The player's gems, and the way to the merge board, where they are used.
class GemDialog : public AnimatedUIAsync<GemDialog>
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Task<> BtnMergeClicked();

    Ref<Scrivo> _txtGemCount;
    Ref<Button> _btnInfo, _btnMerge;
    Service<UserWallet> _wallet;
    Service<Topic<SwitchTabIndex>> _switchTab;
    Service<GemInfoDialog::Factory> _infoDialog;
};
