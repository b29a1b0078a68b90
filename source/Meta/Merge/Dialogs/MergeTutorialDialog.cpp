#include "Meta/Merge/Dialogs/MergeTutorialDialog.h"

#include "Framework/Bank/IBankApi.h"

void MergeTutorialDialog::Created()
{
    AnimatedDialog::Created();
    _btnContinue->AddListener([this] { CloseAnimated(); }, Life());
}

void MergeTutorialDialog::Destroyed()
{
    // When the whole menu ends, the wallet may be another player's by now.
    if (!Owner().In().Closing().IsCancelled()) _bank->Source(BankItem{ShownId, 1}).Forget();
    AnimatedDialog::Destroyed();
}
