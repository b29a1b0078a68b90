#include "Common/Network/NetworkCaller.h"
#include "Framework/Network/Connection.h"
#include "Framework/Network/NetworkSettings.h"

Task<> NetworkCaller::Repeat(Attempt attempt, ConnectionType connectionType)
{
    if (connectionType == ConnectionType::NonForceCancel) return attempt();
    if (connectionType == ConnectionType::NonForceRetry) return InvokeNonForceRetry(std::move(attempt));
    return InvokeForce(std::move(attempt), connectionType);
}

Task<> NetworkCaller::InvokeNonForceRetry(Attempt attempt)
{
    constexpr int MaxTries = 5;
    constexpr double PauseSeconds = 1;
    for (int tries = 1;; ++tries)
    {
        const Response response = co_await attempt();
        if (response.IsSuccessful() || response.IsFault() || tries == MaxTries) co_return;
        co_await Delay(PauseSeconds, Life());
    }
}

Task<> NetworkCaller::InvokeForce(Attempt attempt, ConnectionType connectionType)
{
    for (bool isRetry = false;; isRetry = true)
    {
        const Response response = co_await TryBehindDialog(attempt, connectionType, isRetry);
        if (response.IsSuccessful()) co_return;
        if (co_await ShowFaultResponse(response)) co_return;
        if (!co_await AskToRetry(connectionType)) co_return;
    }
}

// Each dialog closes while the next one opens: in between the page would flash up.
Task<Response> NetworkCaller::TryBehindDialog(Attempt attempt, ConnectionType connectionType, bool isRetry)
{
    Ref<ConnectingDialog> dialog = co_await _connectingDialogFactory->Create();
    if (connectionType >= ConnectionType::InvisibleForceRetry) dialog->SetInvisibleMode();
    else if (isRetry) dialog->FadeInAtOnce();

    Response response;
    std::exception_ptr thrown;
    try
    {
        response = co_await attempt();
    }
    catch (...)
    {
        thrown = std::current_exception();
    }
    const Task<> closing = dialog ? dialog->CloseAnimatedAsync() : Task<>();
    if (thrown || response.IsSuccessful()) co_await closing;
    if (thrown) std::rethrow_exception(thrown);
    co_return response;
}

Task<bool> NetworkCaller::ShowFaultResponse(Response response)
{
    if (!response.IsFault()) co_return false;
    Ref<FaultDialog> dialog = co_await _faultDialogFactory->Create();
    dialog->SetFault(response.Exception->FaultKey());
    co_return true;
}

Task<bool> NetworkCaller::AskToRetry(ConnectionType connectionType)
{
    // Shared with the buttons, which can be pressed again while the dialog closes.
    auto decision = std::make_shared<Completion<bool>>(Life());
    Ref<ConnectFailDialog> dialog = co_await _connectFailDialogFactory->Create({.Type = connectionType,
        .Retry = [decision] { decision->Set(true); },
        .Cancel = [decision] { decision->Set(false); }});
    const bool retries = co_await decision->Wait();
    const Task<> closing = dialog->CloseAnimatedAsync();
    if (!retries) co_await closing;
    co_return retries;
}

void AddNetworkComponents(ComponentTypes& types)
{
    types.Add<ConnectingDialog>();
    types.Add<ConnectFailDialog>();
    types.Add<FaultDialog>();
}

void AddNetworkCaller(Scope& project)
{
    SceneObject& root = project.Get<SceneTree>().Root();
    BindTemplateAsync<ConnectingDialog>(project, "network/connecting", root);
    BindTemplateAsync<FaultDialog>(project, "network/fault", root);
    BindTemplateAsync<ConnectFailDialog>(project, "network/connect-fail", root);
    auto& caller = project.Add<NetworkCaller>();
    if (auto* connection = project.Find<Connection>(); connection && !project.Get<IsOffline>())
        connection->Insist = caller.In(ConnectionType::ForceRetry);
}
