#pragma once
#include "Common/Dialogs/WebDialog.h"
#include "Common/Shop/Store/IStorePlatform.h"
#include "Engine/Services/Service.h"

// A device without store apps: every page is a web page, whose address the web dialog shows.
class StandInStorePlatform : public Object, public IStorePlatform
{
public:
    void OpenUrl(const std::string& address) override { _webDialogs->Create({address}).Forget(); }
    bool IsAppInstalled(const std::string&) const override { return false; }
    void StartIntent(const AppIntent& intent) override { OpenUrl(intent.Link); }
    Task<bool> ShowInAppReview() override { co_return false; }

private:
    Service<WebDialog::Factory> _webDialogs;
};
