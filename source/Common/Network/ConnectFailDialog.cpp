#include "Common/Network/ConnectFailDialog.h"
#include "Common/Controls/TabController.h"
#include "Common/Network/FinishOpening.h"
#include "Engine/Base/EnumNames.h"

// A mode and its invisible twin share a page.
static std::string_view FailurePageOf(ConnectionType type)
{
    constexpr std::string_view Invisible = "Invisible";
    const std::string_view name = EnumNames<ConnectionType>.at(size_t(type));
    return name.starts_with(Invisible) ? name.substr(Invisible.size()) : name;
}

void ConnectFailDialog::Started()
{
    FinishOpeningWhenStopped(*this);
    if (const std::string_view page = FailurePageOf(_params.Type); _tabController->FindItem(page))
        _tabController->ActivateItem(page);
    for (const Ref<Button>& button : {_btnRetry, _btnRCRetry})
        if (_params.Retry) button->AddListener([this] { _params.Retry(); }, Life());
    for (const Ref<Button>& button : {_btnCancel, _btnRCCancel})
        if (_params.Cancel) button->AddListener([this] { _params.Cancel(); }, Life());
}

void ConnectFailDialog::Fields(FieldList& f)
{
    f.FIELDS(_tabController, _btnRetry, _btnRCRetry, _btnCancel, _btnRCCancel);
}
