#include "Meta/Account/Support/ReportDialog.h"
#include "Common/Analytics/Reports/ProgressionDataManager.h"
#include "Engine/Interface/InputField.h"
#include "Framework/Time/IOnlineTime.h"
#include "Framework/Users/MyProfile.h"

void ReportDialog::Created()
{
    AnimatedDialog::Created();
    _btnSend->AddListener([this] { OnSendClicked(); }, Life());
}

void ReportDialog::OnSendClicked()
{
    const UserProfile* profile = _profile->Profile();
    const ReportData report{profile ? profile->Id : "", _onlineTime->NowOffset(), _inpMessage->Value()};
    _dataManager->SendReport(ToJson(report)).Forget();
    CloseAnimated();
}

void ReportDialog::Fields(FieldList& f) { f.FIELDS(_inpMessage, _btnSend); }
