#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"
#include "Engine/Tasks/Task.h"

class Button;
class DynamicTexts;
class IBankApi;
class ITeamsApi;
class NetworkCaller;
class OfflineDataValidator;
class Response;
class Scrivo;
class SocialDialogs;
class TeamForm;
class Toast;
class UserWallet;
struct CreateTeamDTO;

// Founds a team. The server takes its price.
class CreateTeamPage : public Component
{
public:
    void Init(ITeamsApi& teamsApi, IBankApi& bankApi, OfflineDataValidator& validator, UserWallet& userWallet,
        NetworkCaller& networkCaller, SocialDialogs& socialDialogs, Toast& toast, DynamicTexts& texts);
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Task<> OnCreateClicked();
    Task<Response> Create(CreateTeamDTO team);

    Ref<TeamForm> _form;
    Ref<Button> _create;
    Ref<Scrivo> _txtPrice;

    ITeamsApi* _teamsApi = nullptr;
    IBankApi* _bankApi = nullptr;
    OfflineDataValidator* _validator = nullptr;
    UserWallet* _userWallet = nullptr;
    NetworkCaller* _networkCaller = nullptr;
    SocialDialogs* _socialDialogs = nullptr;
    Toast* _toast = nullptr;
    DynamicTexts* _texts = nullptr;
};
