#include "Common/Analytics/ZazuConfigManager.h"
#include "Engine/Base/Log.h"
#include "Engine/Data/Fields.h"
#include "Engine/Web/Device.h"
#include "Engine/Web/Web.h"

namespace
{

struct ZazuData
{
    std::optional<std::string> Config;
    void Fields(FieldList& f) { f("Config", Config); }
};

struct ZazuObject
{
    std::vector<ZazuData> list;
    void Fields(FieldList& f) { f("list", list); }
};

}  // namespace

ZazuConfigManager::ZazuConfigManager(
    Web& web, const Device& device, const std::string& address, const std::string& tableId, std::string token)
    : _web(web), _device(device), _records(address + "/api/v2/tables/" + tableId + "/records"), _token(std::move(token))
{}

Task<std::optional<std::string>> ZazuConfigManager::GetConfig(std::string configId)
{
    if (!_device.IsOnline()) co_return std::nullopt;
    WebRequest request;
    request.Address = _records + "?where=(Class,eq," + configId + ")";
    request.Headers = {{"Accept", "application/json"}, {"xc-token", _token}};
    const WebAnswer answer = co_await _web.Send(std::move(request), Life());
    if (answer.Status == 0) Log::Warning("The configuration {0} cannot be fetched: {1}", configId, answer.Fault);
    if (!answer.Ok()) co_return std::nullopt;
    try
    {
        const auto records = FromJson<ZazuObject>(answer.Text.value_or("")).list;
        if (!records.empty()) co_return records.front().Config;
        Log::Info("The operators have no configuration {0}", configId);
    }
    catch (const BadData& error)
    {
        Log::Exception(error, "reading the configuration " + configId);
    }
    co_return std::nullopt;
}
