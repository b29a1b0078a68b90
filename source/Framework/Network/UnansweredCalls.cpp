#include "Framework/Network/UnansweredCalls.h"
#include "Engine/Base/Log.h"
#include "Engine/Data/Fields.h"
#include "Framework/Utility/PlayerPrefsPro.h"

constexpr const char* UnansweredCallsKey = "UnansweredCalls";

void UnansweredCall::Fields(FieldList& f)
{
    f("Procedure", Procedure)("Payload", Payload)("Id", Stamp.Id)("MadeAt", Stamp.MadeAt);
}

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

void UnansweredCalls::Add(UnansweredCall call)
{
    std::vector<UnansweredCall> calls = All();
    calls.push_back(std::move(call));
    Store(calls);
}

void UnansweredCalls::Remove(const std::string& requestId)
{
    std::vector<UnansweredCall> calls = All();
    if (std::erase_if(calls, [&](const UnansweredCall& call) { return call.Stamp.Id == requestId; })) Store(calls);
}

void UnansweredCalls::Store(const std::vector<UnansweredCall>& calls)
{
    if (calls.empty()) _preferences.DeleteKey(UnansweredCallsKey);
    else _preferences.SetString(UnansweredCallsKey, ToJson(calls));
    _preferences.Save();
}
