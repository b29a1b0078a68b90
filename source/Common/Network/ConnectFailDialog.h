#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Network/ConnectionType.h"

class TabController;

// Offers to try a failed call again, to give it up, or both. Its buttons only report: whoever creates it closes it.
class ConnectFailDialog : public AnimatedUIAsync<ConnectFailDialog>
{
public:
    struct Params
    {
        ConnectionType Type;                            // of the failed call
        std::function<void()> Retry = {}, Cancel = {};  // the player's answers
    };

    void Started() override;
    void Fields(FieldList& f) override;

private:
    Ref<TabController> _tabController;  // a page for each of ForceRetry, ForceCancel and ForceRetryCancel
    Ref<Button> _btnRetry, _btnRCRetry, _btnCancel, _btnRCCancel;

    const Params _params = Given();
};
