#pragma once
#include "Common/Network/ConnectFailDialog.h"
#include "Common/Network/ConnectingDialog.h"
#include "Common/Network/FaultDialog.h"
#include "Engine/Services/Service.h"
#include "Framework/Network/CallRepeater.h"

// Runs a call to the server with the dialogs and retries that its ConnectionType asks for, and hands back its last
// response, which the caller still has to check:
//
//     auto team = co_await _caller->Invoke([=] { return _teams->GetTeam(id); }, ConnectionType::ForceRetryCancel);
//     if (!team.IsSuccessful()) co_return;
//
// The function is called anew for every try, perhaps seconds later: when nobody awaits the call, let it capture only
// values and services. What it throws reaches the caller; wrap an operation that throws the server's errors in Caught
// to have them shown too.
class NetworkCaller : public Object
{
public:
    template <std::invocable Function> auto Invoke(Function networkFunc, ConnectionType connectionType)
    {
        return Run(std::function<std::invoke_result_t<Function>()>(std::move(networkFunc)), connectionType);
    }
    // For a service that repeats its call under one id, by which the server knows it: IBankApi::Exchange.
    CallRepeater In(ConnectionType connectionType)
    {
        return [this, connectionType](auto call) { return Invoke(std::move(call), connectionType); };
    }
    template <class Function, class Input> auto Invoke(Function networkFunc, Input input, ConnectionType connectionType)
    {
        return Invoke([networkFunc, input] { return networkFunc(input); }, connectionType);
    }

private:
    using Attempt = std::function<Task<Response>()>;

    // Keeps the last response with its result, so that the rest need not know its type.
    template <class R> Task<R> Run(std::function<Task<R>()> networkFunc, ConnectionType connectionType)
    {
        Task<R> last;
        co_await Repeat([&] { return WithoutResult(last = networkFunc()); }, connectionType);
        co_return co_await std::move(last);
    }
    template <class R> static Task<Response> WithoutResult(Task<R> call) { co_return Response(co_await call); }

    Task<> Repeat(Attempt attempt, ConnectionType connectionType);
    Task<> InvokeNonForceRetry(Attempt attempt);
    Task<> InvokeForce(Attempt attempt, ConnectionType connectionType);
    Task<Response> TryBehindDialog(Attempt attempt, ConnectionType connectionType, bool isRetry);
    Task<bool> ShowFaultResponse(Response response);
    Task<bool> AskToRetry(ConnectionType connectionType);

    Service<ConnectingDialog::Factory> _connectingDialogFactory;
    Service<ConnectFailDialog::Factory> _connectFailDialogFactory;
    Service<FaultDialog::Factory> _faultDialogFactory;
};

void AddNetworkComponents(ComponentTypes& types);
void AddNetworkCaller(Scope& project);  // with the factories of its three dialogs
