#pragma once
#include "Engine/Services/AppEvents.h"
#include "Engine/Services/Service.h"
#include "Engine/Services/Topic.h"
#include "Framework/Users/Social/ISocialLogin.h"

class IUsersApi;

// Wakes the social network's login after the start and whenever the game resumes, and links the account after a login.
class FacebookManager : public Object, public IStart
{
public:
    bool IsLoggedIn() const { return _login->IsLoggedIn(); }
    void ExecutePauseTask(bool pauseStatus);
    void Login();
    void ImportFriends();

private:
    void Start() override { Initialize().Forget(); }
    Task<> Initialize();
    void InitializeFaceBook();
    void OnLoginEnded(const std::string& error);

    Service<ISocialLogin> _login;
    Service<IUsersApi> _usersApi;
    Service<Topic<AppResumed>> _resumed;
};
