#pragma once
#include "Engine/Services/Service.h"
#include "Engine/Tasks/Task.h"
#include "Engine/Web/WebMessages.h"
#include <array>

class Device;
class PlayerPrefsPro;
class Web;

// Posts JSON texts to the operators' report server. Queued reports outlast the program, and are sent newest first;
// the oldest go when a queue is full.
class ReportClient : public Object, public IStart
{
public:
    enum class Queue : uint8_t { Progression, MiniGame, History, Purchase };  // purchases are kept and never sent

    ReportClient(Web& web, const Device& device, PlayerPrefsPro& preferences, std::string address);

    void Enqueue(Queue queue, std::string json);
    Task<WebAnswer> Post(std::string path, std::string json, CancelToken token = {});  // once
    bool IsOnline() const;

private:
    struct StoredQueue
    {
        const char* Key;                        // among the preferences
        const char* Path;                       // none: it is not sent
        std::vector<std::string> Reports = {};  // oldest first
    };
    enum class Upload : uint8_t { Done, Refused, Unreachable };

    void Start() override { Resend().Forget(); }
    Task<> Resend();
    Task<Upload> Drain(size_t queue);
    bool HasReportsToSend() const;
    void Load(StoredQueue& queue);
    void Store(const StoredQueue& queue);

    Web& _web;
    const Device& _device;
    PlayerPrefsPro& _preferences;
    std::string _address;
    std::array<StoredQueue, 4> _queues{{{"UnSendData", "/setdatanew"}, {"minigameInQ", "/setMini"},
        {"HistoryQ", "/AddReport"}, {"purchaseInQ", nullptr}}};
};
