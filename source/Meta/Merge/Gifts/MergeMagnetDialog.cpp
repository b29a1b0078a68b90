#include "Meta/Merge/Gifts/MergeMagnetDialog.h"

#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/Widgets/Countdown.h"

void MergeMagnetDialog::Created()
{
    AnimatedDialog::Created();
    _btnClaim->AddListener([this] { ClaimMagnet(); }, Life());
}

void MergeMagnetDialog::SetDialogData(int64_t endTs, std::function<void()> claimAction)
{
    _claimAction = std::move(claimAction);
    CloseAfter(*this, _txtTimer->Run(endTs)).Forget();
}

void MergeMagnetDialog::ClaimMagnet()
{
    if (const auto claim = std::exchange(_claimAction, nullptr)) claim();
    CloseAnimated();
}

void MergeMagnetDialog::Fields(FieldList& f) { f.FIELDS(_btnClaim, _txtTimer); }
