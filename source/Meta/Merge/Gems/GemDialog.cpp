#include "Meta/Merge/Gems/GemDialog.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/ShellMessages.h"
#include "Common/Text/Scrivo.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"

void GemDialog::Created()
{
    AnimatedDialog::Created();
    _txtGemCount->SetText(std::to_string((*_wallet)[BankId::Gem]));
    _btnInfo->AddListener([this] { _infoDialog->Create().Forget(); }, Life());
    OnPressOnce(*_btnMerge, [this] { return BtnMergeClicked(); });
}

Task<> GemDialog::BtnMergeClicked()
{
    constexpr int MergeBoard = -1;
    co_await CloseAnimatedAsync();
    _switchTab->Publish({MergeBoard});
}

void GemDialog::Fields(FieldList& f) { f.FIELDS(_txtGemCount, _btnInfo, _btnMerge); }
