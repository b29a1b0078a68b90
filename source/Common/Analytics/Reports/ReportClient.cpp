#include "Common/Analytics/Reports/ReportClient.h"
#include "Engine/Data/Fields.h"
#include "Engine/Tasks/Waits.h"
#include "Engine/Web/Device.h"
#include "Engine/Web/Web.h"
#include "Framework/Utility/PlayerPrefsPro.h"

constexpr double PauseBetweenUploads = 5;  // seconds; also after a failure, so a server in trouble is not pressed
constexpr size_t MostReports = 250;        // in a queue: every save of the preferences writes them all

ReportClient::ReportClient(Web& web, const Device& device, PlayerPrefsPro& preferences, std::string address)
    : _web(web), _device(device), _preferences(preferences), _address(std::move(address))
{
    for (StoredQueue& queue : _queues) Load(queue);
}

void ReportClient::Enqueue(Queue queue, std::string json)
{
    StoredQueue& stored = _queues[size_t(queue)];
    stored.Reports.push_back(std::move(json));
    const size_t tooMany = std::max(stored.Reports.size(), MostReports) - MostReports;
    stored.Reports.erase(stored.Reports.begin(), stored.Reports.begin() + ptrdiff_t(tooMany));
    Store(stored);
}

Task<WebAnswer> ReportClient::Post(std::string path, std::string json, CancelToken token)
{
    WebRequest request;
    request.Method = "POST";
    request.Address = _address + path;
    request.Headers = {{"Accept", "application/json"}, {"Content-Type", "text/plain; charset=utf-8"}};
    request.Body = std::move(json);
    return _web.Send(std::move(request), std::move(token));
}

bool ReportClient::IsOnline() const { return _device.IsOnline(); }

// A refused report holds up its own queue only; without an answer the pass begins again with the first queue.
Task<> ReportClient::Resend()
{
    for (;;)
    {
        co_await WaitUntil([this] { return HasReportsToSend() && IsOnline(); }, Life());
        bool hasFailed = false;
        for (size_t queue = 0; queue < _queues.size(); ++queue)
        {
            const Upload upload = co_await Drain(queue);
            hasFailed |= upload != Upload::Done;
            if (upload == Upload::Unreachable) break;
        }
        if (hasFailed) co_await Delay(PauseBetweenUploads, Life());
    }
}

Task<ReportClient::Upload> ReportClient::Drain(size_t queue)
{
    StoredQueue& stored = _queues[queue];
    while (stored.Path && !stored.Reports.empty())
    {
        const std::string newest = stored.Reports.back();
        const WebAnswer answer = co_await Post(stored.Path, newest, Life());
        if (!answer.Ok()) co_return answer.Status == 0 ? Upload::Unreachable : Upload::Refused;
        const auto sent = std::ranges::find(stored.Reports, newest);  // meanwhile others came, and old ones went
        if (sent != stored.Reports.end()) stored.Reports.erase(sent);
        Store(stored);
        co_await Delay(PauseBetweenUploads, Life());
    }
    co_return Upload::Done;
}

bool ReportClient::HasReportsToSend() const
{
    return std::ranges::any_of(_queues, [](const StoredQueue& queue) { return queue.Path && !queue.Reports.empty(); });
}

void ReportClient::Load(StoredQueue& queue)
{
    const std::string stored = _preferences.GetString(queue.Key);
    try
    {
        if (!stored.empty()) FromJson(queue.Reports, stored);
    }
    catch (const BadData& error)
    {
        Log::Warning("The stored reports of {0} cannot be read: {1}", queue.Key, error.what());
    }
}

void ReportClient::Store(const StoredQueue& queue)
{
    if (queue.Reports.empty()) _preferences.DeleteKey(queue.Key);
    else _preferences.SetString(queue.Key, ToJson(queue.Reports));
}
