#include "Framework/Network/UnansweredCalls.h"
#include "Engine/Base/Log.h"
#include "Engine/Data/Fields.h"
#include "Framework/Utility/PlayerPrefsPro.h"

constexpr const char* UnansweredCallsKey = "UnansweredCalls";

void UnansweredCall::Fields(FieldList& f)
{
    f("Procedure", Procedure)("Payload", Payload)("Id", Stamp.Id)("MadeAt", Stamp.MadeAt);
    f("OnlyAfter", Condition.OnlyAfter)("InsteadOf", Condition.InsteadOf);
}

// Until it succeeds, no other change of the preferences reaches the disk.
UnansweredCalls::UnansweredCalls(PlayerPrefsPro& preferences)
    : _preferences(preferences), _saver([&preferences] { return preferences.SaveFrame(); })
{}

std::vector<UnansweredCall> UnansweredCalls::All() const
{
    const std::string text = _preferences.GetString(UnansweredCallsKey);
    if (text.empty()) return {};
    try
    {
        return FromJson<std::vector<UnansweredCall>>(std::string_view(text));
    }
    catch (const BadData& error)
    {
        Log::Error("The unanswered calls cannot be read: {0}", error.what());
        return {};
    }
}

std::optional<UnansweredCall> UnansweredCalls::Oldest() const
{
    const std::vector<UnansweredCall> calls = All();
    if (calls.empty()) return {};
    return calls.front();
}

void UnansweredCalls::Add(UnansweredCall call)
{
    std::vector<UnansweredCall> calls = All();
    calls.push_back(std::move(call));
    Store(calls);
}

void UnansweredCalls::Change(const std::string& requestId, const std::string& payload)
{
    if (requestId.empty()) return;
    std::vector<UnansweredCall> calls = All();
    for (UnansweredCall& call : calls)
        if (call.Stamp.Id == requestId) call.Payload = payload;
    Store(calls);
}

void UnansweredCalls::Settle(const std::string& requestId, bool isDone)
{
    if (requestId.empty()) return;
    std::vector<UnansweredCall> calls = All();
    std::vector<std::string> notMade;  // whatever depends on one of these comes after it
    if (!isDone) notMade.push_back(requestId);
    const size_t removed = std::erase_if(calls, [&](const UnansweredCall& call) {
        if (call.Stamp.Id == requestId) return true;
        if (isDone) return call.Condition.InsteadOf == requestId;
        if (std::ranges::find(notMade, call.Condition.OnlyAfter) == notMade.end()) return false;
        notMade.push_back(call.Stamp.Id);
        return true;
    });
    if (removed > 0) Store(calls);
}

void UnansweredCalls::Store(const std::vector<UnansweredCall>& calls)
{
    if (calls.empty()) _preferences.DeleteKey(UnansweredCallsKey);
    else _preferences.SetString(UnansweredCallsKey, ToJson(calls));
    _preferences.HoldForFrame();
    _saver.SaveSoon().Forget();
}
