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
    void Init(UserWallet& wallet, Topic<SwitchTabIndex>& switchTab, GemInfoDialog::Factory& infoDialog);
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Task<> BtnMergeClicked();

    Ref<Scrivo> _txtGemCount;
    Ref<Button> _btnInfo, _btnMerge;
    UserWallet* _wallet = nullptr;
    Topic<SwitchTabIndex>* _switchTab = nullptr;
    GemInfoDialog::Factory* _infoDialog = nullptr;
};
