#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Network/ConnectionType.h"

class TabController;

// A ConnectionType as the argument of a dialog, which must be a class.
struct FailedConnection
{
    ConnectionType Type;
    FailedConnection(ConnectionType type = ConnectionType::NonForceRetry) : Type(type) {}
};

// Offers to try a failed call again, to give it up, or both. Its buttons only report: whoever creates it closes it.
class ConnectFailDialog : public AnimatedUIAsync<FailedConnection, RetryDelegate, CancelDelegate, ConnectFailDialog>
{
public:
    void Started() override;
    void Fields(FieldList& f) override;

private:
    Ref<TabController> _tabController;  // a page for each of ForceRetry, ForceCancel and ForceRetryCancel
    Ref<Button> _btnRetry, _btnRCRetry, _btnCancel, _btnRCCancel;

    FailedConnection _failed = Given();
    RetryDelegate _retryDelegate = Given();
    CancelDelegate _cancelDelegate = Given();
};
