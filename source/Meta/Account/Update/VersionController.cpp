#include "Meta/Account/Update/VersionController.h"
#include "Common/Shell/CustomBuildData.h"
#include "Engine/Web/Device.h"
#include "Engine/Web/Web.h"
#include "Meta/Account/AccountAddresses.h"

static VersionData VersionIn(const WebAnswer& answer)
{
    constexpr size_t LongestAnswer = 4096;
    if (!answer.Ok() || !answer.Text || answer.Text->size() > LongestAnswer) return {};
    try
    {
        return FromJson<VersionData>(Json::Parse(*answer.Text));
    }
    catch (const BadData&)
    {
        return {};
    }
}

void VersionController::Created() { BuildNumber = _buildData->BuildNumber; }

Task<> VersionController::CheckVersion()
{
    WebRequest request;
    request.Address = _addresses->VersionServer + "/getVersion";
    request.SetHeader("AppIdentifier", _device->Package());
    const VersionData newest = VersionIn(co_await _web->Send(request, Life()));
    if (newest.version > BuildNumber) co_await Offer(newest);
}

Task<> VersionController::Offer(VersionData newest)
{
    const Ref<UpdateDialog> dialog = co_await _dialogFactory->Create();
    dialog->SetValue(newest);
}
