#pragma once
#include "Engine/Tasks/Task.h"
#include "Framework/Utility/IRemoteTexts.h"

class Device;
class Web;

// Reads configuration texts from the records of the operators' table service. Each call is one request.
class ZazuConfigManager : public Object, public IRemoteTexts
{
public:
    ZazuConfigManager(
        Web& web, const Device& device, const std::string& address, const std::string& tableId, std::string token);

    Task<std::optional<std::string>> GetConfig(std::string configId) override;

private:
    Web& _web;
    const Device& _device;
    std::string _records;  // the address of the table's records
    std::string _token;
};
