#pragma once
#include "Common/Dialogs/AnimatedUI.h"

class InputField;
struct IOnlineTime;
class MyProfile;
class ProgressionDataManager;

struct ReportData
{
    std::string UserId, Date, Message;

    void Fields(FieldList& f) { f("UserId", UserId)("Date", Date)("Message", Message); }
};

// A few words about a problem, posted to the operators without waiting for an answer.
class ReportDialog : public AnimatedUIAsync<ReportDialog>
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    void OnSendClicked();

    Ref<InputField> _inpMessage;
    Ref<Button> _btnSend;
    Service<MyProfile> _profile;
    Service<ProgressionDataManager> _dataManager;
    Service<IOnlineTime> _onlineTime;
};
