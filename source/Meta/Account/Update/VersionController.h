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
    void show() { Offer({}).Forget(); }  // without asking anybody; the player may refuse

    void Created() override;
    void Started() override { CheckVersion().Forget(); }

private:
    Task<> Offer(VersionData newest);

    Service<UpdateDialog::Factory> _dialogFactory;
    Service<Web> _web;
    Service<Device> _device;
    Service<AccountAddresses> _addresses;
    Service<CustomBuildData> _buildData;
};
