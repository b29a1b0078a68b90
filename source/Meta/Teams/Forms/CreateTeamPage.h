#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"
#include "Engine/Tasks/Task.h"

class Button;
class DynamicTexts;
class IBankApi;
class ITeamsApi;
class NetworkCaller;
class Scrivo;
class SocialDialogs;
class TeamForm;
class Toast;
class UserWallet;

// Founds a team. Its price is taken only once the server has made it.
class CreateTeamPage : public Component
{
public:
    static constexpr int Price = 100;  // coins

    void Init(ITeamsApi& teamsApi, IBankApi& bankApi, UserWallet& userWallet, NetworkCaller& networkCaller,
        SocialDialogs& socialDialogs, Toast& toast, DynamicTexts& texts);
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Task<> OnCreateClicked();

    Ref<TeamForm> _form;
    Ref<Button> _create;
    Ref<Scrivo> _txtPrice;

    ITeamsApi* _teamsApi = nullptr;
    IBankApi* _bankApi = nullptr;
    UserWallet* _userWallet = nullptr;
    NetworkCaller* _networkCaller = nullptr;
    SocialDialogs* _socialDialogs = nullptr;
    Toast* _toast = nullptr;
    DynamicTexts* _texts = nullptr;
};
