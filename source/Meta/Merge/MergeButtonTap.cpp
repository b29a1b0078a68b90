#include "Meta/Merge/MergeButtonTap.h"

#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/MenuMessages.h"
#include "Common/Scenes/MainMenuParent.h"
#include "Common/ShellMessages.h"
#include "Engine/Interface/Button.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"

void MergeButtonTap::Created()
{
    _switchTab->Subscribe(Life(), [this](const SwitchTabIndex& tab) {
        if (tab.Index < 0) BtnMergeClicked().Forget();
    });
    OnPress(Owner().Get<Button>(), [this] { return BtnMergeClicked(); });
}

Task<> MergeButtonTap::BtnMergeClicked()
{
    if (_opened) co_return;
    if ((*_wallet)[BankId::Level] < UnlockLevel)
    {
        _opened = co_await _lockFactory->Create();
        co_return;
    }
    const Ref<MergeDialog> screen = co_await _mergeFactory->Create();
    _opened = screen;
    _switchTab->Publish({HomeTabIndex});
    co_await WaitUntilGone(*screen);
    if (IsActive() && !_roots->Menu->ShowsDialog()) _screenClosed->Publish();
}
