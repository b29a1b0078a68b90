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
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Task<> OnCreateClicked();
    Task<Response> Create(CreateTeamDTO team);

    Ref<TeamForm> _form;
    Ref<Button> _create;
    Ref<Scrivo> _txtPrice;

    Service<ITeamsApi> _teamsApi;
    Service<IBankApi> _bankApi;
    Service<OfflineDataValidator> _validator;
    Service<UserWallet> _userWallet;
    Service<NetworkCaller> _networkCaller;
    Service<SocialDialogs> _socialDialogs;
    Service<Toast> _toast;
    Service<DynamicTexts> _texts;
};
