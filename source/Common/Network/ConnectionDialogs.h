#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Network/ConnectionType.h"

class DynamicTexts;
class Group;
class Scrivo;
class TabController;

// Covers the screen while the player waits for the server. Whoever creates it closes it.
class ConnectingDialog : public AnimatedUIAsync<ConnectingDialog>
{
public:
    void SetInvisibleMode();  // it still keeps touches off, and closes at once
    Task<> CloseAnimatedAsync() override;
    void Fields(FieldList& f) override;

private:
    Ref<Group> _canvasGroup;
};

// A ConnectionType as the argument of a dialog, which must be a class.
struct FailedConnection
{
    ConnectionType Type;
    FailedConnection(ConnectionType type) : Type(type) {}
};

// Offers to try a failed call again, to give it up, or both. Its buttons only report: whoever creates it closes it.
class ConnectFailDialog : public AnimatedUIAsync<FailedConnection, RetryDelegate, CancelDelegate, ConnectFailDialog>
{
public:
    void Init(FailedConnection failed, RetryDelegate retryDelegate, CancelDelegate cancelDelegate);
    void Started() override;
    void Fields(FieldList& f) override;

private:
    Ref<TabController> _tabController;  // a page for each of ForceRetry, ForceCancel and ForceRetryCancel
    Ref<Button> _btnRetry, _btnRCRetry, _btnCancel, _btnRCCancel;

    ConnectionType _connectionType = ConnectionType::NonForceRetry;
    RetryDelegate _retryDelegate;
    CancelDelegate _cancelDelegate;
};

// Tells the player why the server has refused, until the player closes it.
class FaultDialog : public AnimatedUIAsync<FaultDialog>
{
public:
    void Init(DynamicTexts& dynamicTexts) { _dynamicTexts = &dynamicTexts; }
    void SetFault(std::string_view faultKey);
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Ref<Scrivo> _txtFaultMessage;
    Ref<Button> _btnOk;
    DynamicTexts* _dynamicTexts = nullptr;
};
