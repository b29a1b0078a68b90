#include "Framework/Users/Social/FacebookManager.h"
#include "Engine/Tasks/Loop.h"
#include "Framework/Users/IUsersApi.h"

Task<> FacebookManager::Initialize()
{
    _resumed->Subscribe(Life(), [this](const AppResumed&) { ExecutePauseTask(false); });
    co_await Frames(5, Life());  // the first frames have enough to do
    InitializeFaceBook();
}

void FacebookManager::ExecutePauseTask(bool pauseStatus)
{
    if (!pauseStatus) InitializeFaceBook();
}

void FacebookManager::InitializeFaceBook()
{
    if (_login->IsInitialized()) _login->ActivateApp();
    else _login->Initialize([&login = *_login] { login.ActivateApp(); });
}

void FacebookManager::Login()
{
    _login->LogIn(
        {"public_profile", "user_friends"}, [manager = Ref<FacebookManager>(*this)](const std::string& error) {
            if (manager) manager->OnLoginEnded(error);
        });
}

void FacebookManager::OnLoginEnded(const std::string& error)
{
    if (_login->IsLoggedIn()) _usersApi->FacebookSignIn(_login->AccessToken()).Forget();
    else Log::Warning("LoginError: {0}", error);
}

void FacebookManager::ImportFriends() { Log::Error("Not Implemented"); }
