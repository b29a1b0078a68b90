#pragma once
#include "Engine/Tasks/Task.h"
#include "Framework/Network/Response.h"
#include <string>

class Scope;

// The two ways in which the game begins anew without quitting: with another account, and with this one reset. The
// device is wiped last, when the server holds all that was played here; until then a failure changes nothing. A service
// of the project, since the menu ends half-way.
class AccountRestart : public Object
{
public:
    explicit AccountRestart(Scope& project) : _project(project) {}

    Task<Response> SwitchTo(std::string customId);
    Task<Response> ResetProgress();  // behind the dialogs of a forced call

private:
    Task<bool> SendQueuedRequests();
    Task<Response> ResetOnServer();
    void ClearUserData(const std::string& customId);
    void LoadFirstScene();

    Scope& _project;
    bool _mayBeReset = false;  // the server was asked to reset, and has not refused
};
