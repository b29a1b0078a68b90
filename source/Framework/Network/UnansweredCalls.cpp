#include "Framework/Network/UnansweredCalls.h"
#include "Engine/Base/Log.h"
#include "Engine/Data/Fields.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/Utility/PlayerPrefsPro.h"

constexpr const char* UnansweredCallsKey = "UnansweredCalls";

void UnansweredCall::Fields(FieldList& f)
{
    f("Procedure", Procedure)("Payload", Payload)("Id", Stamp.Id)("MadeAt", Stamp.MadeAt);
    f("OnlyAfter", Condition.OnlyAfter)("InsteadOf", Condition.InsteadOf);
}

// Until it succeeds, no other change of the preferences reaches the disk.
UnansweredCalls::UnansweredCalls(PlayerPrefsPro& preferences, CancelToken life, Sender send)
    : _preferences(preferences), _life(std::move(life)), _send(std::move(send)),
      _saver([&preferences] { return preferences.SaveFrame(); })
{
    const std::string text = _preferences.GetString(UnansweredCallsKey, "[]");
    try
    {
        for (UnansweredCall& call : FromJson<std::vector<UnansweredCall>>(std::string_view(text))) Append(call);
    }
    catch (const BadData& error)
    {
        Log::Error("The unanswered calls cannot be read: {0}", error.what());
    }
}

UnansweredCallPtr UnansweredCalls::Append(UnansweredCall call)
{
    call.Answer = std::make_shared<Completion<Response>>(_life);
    return _calls.emplace_back(std::make_shared<UnansweredCall>(std::move(call)));
}

UnansweredCallPtr UnansweredCalls::Add(UnansweredCall call)
{
    const UnansweredCallPtr added = Append(std::move(call));
    if (added->IsKept) Save();
    SendInOrder().Forget();
    return added;
}

UnansweredCallPtr UnansweredCalls::FindLast(const std::string& procedure) const
{
    const auto found = std::find_if(
        _calls.rbegin(), _calls.rend(), [&](const UnansweredCallPtr& call) { return call->Procedure == procedure; });
    return found == _calls.rend() ? nullptr : *found;
}

void UnansweredCalls::Save()
{
    std::vector<UnansweredCall> kept;
    for (const UnansweredCallPtr& call : _calls)
        if (call->IsKept) kept.push_back(*call);
    if (kept.empty()) _preferences.DeleteKey(UnansweredCallsKey);
    else _preferences.SetString(UnansweredCallsKey, ToJson(kept));
    _preferences.HoldForFrame();
    _saver.SaveSoon().Forget();
}

// ---- sending ----

Task<> UnansweredCalls::SendInOrder()
{
    if (std::exchange(_isSending, true)) co_return;
    for (;;)
    {
        co_await _saver.Saving();
        if (_calls.empty()) break;
        const UnansweredCallPtr call = _calls.front();
        call->HasLeft = true;
        const Response response = co_await Caught(_send(*call));
        if (call->IsKept && !response.IsAnswered())
        {
            co_await Rest();
            continue;
        }
        call->Answer->Set(response);
        co_await WaitWhile([&] { return call->Reaction.IsPending(); }, _life);
        Settle(call, response);
    }
    _isSending = false;
}

Task<> UnansweredCalls::Rest()
{
    constexpr double Pause = 2;  // seconds
    ++_failures;
    _isAsked = false;
    const CancelToken pause = Memory()->Loop().After(Pause);
    co_await WaitUntil([&] { return _isAsked || pause.IsCancelled(); }, _life);
}

// Takes it out, and with it what is not to be made now.
void UnansweredCalls::Settle(UnansweredCallPtr settled, const Response& answer)
{
    std::vector<UnansweredCallPtr> over;
    std::erase_if(_calls, [&](const UnansweredCallPtr& call) {
        const std::string& named = answer.IsSuccessful() ? call->Condition.InsteadOf : call->Condition.OnlyAfter;
        const auto isNamed = [&](const UnansweredCallPtr& earlier) { return earlier->Stamp.Id == named; };
        if (call != settled && (named.empty() || std::ranges::none_of(over, isNamed))) return false;
        over.push_back(call);
        return true;
    });
    if (settled->IsKept) Save();
    for (const UnansweredCallPtr& call : over) call->Answer->Set(answer);
}

void UnansweredCalls::SettleAnswered(const Response& answer)
{
    if (IsReacting()) Settle(_calls.front(), answer);  // else the queue was cleared for another account
}

Task<Response> UnansweredCalls::AnswerOrFailure(Task<Response> answer, int outlasted)
{
    _isAsked = true;
    co_await WaitWhile([&, most = _failures + outlasted] { return answer.IsPending() && _failures <= most; }, _life);
    co_return answer.IsPending() ? Response::OfflineError() : co_await answer;
}

Task<bool> UnansweredCalls::SendAll()
{
    if (_calls.empty()) co_return true;
    SendInOrder().Forget();
    co_return (co_await AnswerOrFailure(_calls.back()->Answer->Wait())).IsAnswered();
}
