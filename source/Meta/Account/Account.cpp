#include "Meta/Account/Account.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/ComponentTypes.h"
#include "Engine/Scene/SceneTree.h"
#include "Framework/Network/NetworkSettings.h"
#include "Meta/Account/AccountAddresses.h"
#include "Meta/Account/AccountRestart.h"
#include "Meta/Account/Settings/InstagramDialog.h"
#include "Meta/Account/Settings/SettingsDialog.h"
#include "Meta/Account/Settings/SettingsPage.h"
#include "Meta/Account/SignIn/AccountLink.h"
#include "Meta/Account/SignIn/SignInDialog.h"
#include "Meta/Account/SignIn/SignInSheet.h"
#include "Meta/Account/SignIn/StandInSignIn.h"
#include "Meta/Account/Support/ContactUsDialog.h"
#include "Meta/Account/Support/DeleteAccountInfoDialog.h"
#include "Meta/Account/Support/PrivacyDialog.h"
#include "Meta/Account/Support/ReportDialog.h"
#include "Meta/Account/Update/UpdateDialog.h"
#include "Meta/Account/Update/VersionController.h"
#include "Meta/Account/Update/WaitForUpdateDialog.h"

static void AddAccountComponents(ComponentTypes& types)
{
    types.Add<ContactUsDialog>();
    types.Add<DeleteAccountInfoDialog>();
    types.Add<InstagramDialog>();
    types.Add<PrivacyDialog>();
    types.Add<ReportDialog>();
    types.Add<SettingsDialog>();
    types.Add<SettingsPage>();
    types.Add<SignInDialog>();
    types.Add<SignInSheet>();
    types.Add<UpdateDialog>();
    types.Add<VersionController>();
    types.Add<WaitForUpdateDialog>();
}

static void AddAccountAddresses(Scope& project)
{
    const auto& network = project.Get<NetworkSettings>();
    auto& addresses = project.Add<AccountAddresses>(*project.Get<Assets>().Load<AccountAddresses>("settings/account"));
    for (std::string* address : {&addresses.VersionServer, &addresses.GameSite})
        if (address->empty()) *address = Format("http://{0}:{1}", network.Address, network.Port);
}

static void AddAccountServices(Scope& project)
{
    AddAccountAddresses(project);
    project.Add<AccountRestart>(project);
    BindTemplateAsync<SignInSheet>(project, "account/sign-in-sheet", project.Get<SceneTree>().Root());
    project.Add<StandInSignIn, IOutsideSignIn>();
    project.Add<AccountLink>();
}

static void AddAccountDialogs(Scope& menu, SceneObject& dialogs)
{
    BindTemplateAsync<ContactUsDialog>(menu, "account/contact", dialogs);
    BindTemplateAsync<DeleteAccountInfoDialog>(menu, "account/delete", dialogs);
    BindTemplateAsync<InstagramDialog>(menu, "account/follow", dialogs);
    BindTemplateAsync<PrivacyDialog>(menu, "account/privacy", dialogs);
    BindTemplateAsync<ReportDialog>(menu, "account/report", dialogs);
    BindTemplateAsync<SettingsDialog>(menu, "account/progress", dialogs);
    BindTemplateAsync<SettingsPage>(menu, "account/settings", dialogs);
    BindTemplateAsync<SignInDialog>(menu, "account/sign-in", dialogs);
    BindTemplateAsync<UpdateDialog>(menu, "account/update", dialogs);
    BindTemplateAsync<WaitForUpdateDialog>(menu, "account/wait-for-update", dialogs);
}

const Feature AccountFeature{
    .AddComponents = AddAccountComponents, .AddToProject = AddAccountServices, .AddToMenu = AddAccountDialogs};
