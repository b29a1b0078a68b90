#pragma once
#include "Meta/Account/Update/UpdateDialog.h"

class Device;
class Web;
struct AccountAddresses;
struct CustomBuildData;

// Asks once, when the menu is built, whether there is a newer build. Without a clear answer it says nothing.
class VersionController : public Component
{
public:
    int BuildNumber = 0;

    Task<> CheckVersion();

    void Init(UpdateDialog::Factory& dialogFactory, CustomBuildData& buildData, Web& web, Device& device,
        AccountAddresses& addresses);
    void Started() override { CheckVersion().Forget(); }

private:
    UpdateDialog::Factory* _dialogFactory = nullptr;
    Web* _web = nullptr;
    Device* _device = nullptr;
    AccountAddresses* _addresses = nullptr;
};
