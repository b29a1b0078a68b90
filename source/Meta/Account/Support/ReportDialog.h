#pragma once
#include "Common/Dialogs/AnimatedUI.h"

class Clock;
class InputField;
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
    void Init(MyProfile& profile, ProgressionDataManager& dataManager, Clock& clock);
    void Created() override;
    void Fields(FieldList& f) override;

private:
    void OnSendClicked();

    Ref<InputField> _inpMessage;
    Ref<Button> _btnSend;
    MyProfile* _profile = nullptr;
    ProgressionDataManager* _dataManager = nullptr;
    Clock* _clock = nullptr;
};
