#pragma once
#include "Engine/Tasks/Task.h"
#include "Framework/Network/RequestStamp.h"
#include "Framework/Network/Response.h"
#include "Framework/Utility/FrameSaver.h"
#include <optional>

class FieldList;
class PlayerPrefsPro;

// A change of the player's data on the server.
struct UnansweredCall
{
    std::string Procedure;
    std::optional<std::string> Payload;
    RequestStamp Stamp{};
    CallCondition Condition{};
    void Fields(FieldList& f);

    bool IsKept = true;  // until the server answers, also for the next start; else it is sent once
    bool HasLeft = false;
    std::shared_ptr<Completion<Response>> Answer{};
    Task<Response> Reaction{};  // of whoever has asked, to the answer: the next call waits for it
};
using UnansweredCallPtr = std::shared_ptr<UnansweredCall>;

// The changes whose answer is not here, in the order in which they were asked for. The oldest is sent until the server
// answers, and only then the next: it may be based on the one before. They are kept among the preferences, so that the
// next start goes on with them when the game is killed meanwhile. Those of one frame are saved together.
class UnansweredCalls : public Object
{
public:
    using Sender = std::function<Task<Response>(const UnansweredCall& call)>;

    UnansweredCalls(PlayerPrefsPro& preferences, CancelToken life, Sender send);

    UnansweredCallPtr Add(UnansweredCall call);
    UnansweredCallPtr FindLast(const std::string& procedure) const;  // or none
    void Save();                                                     // after a change of one that has not left
    void Drop(const UnansweredCallPtr& call) { Settle(call, Response::OfflineError()); }  // it shall not be made

    // Whether the oldest has its answer and stays for the reaction. A call that is refused along with it needs none.
    bool IsReacting() const { return !_calls.empty() && _calls.front()->Answer->IsDone(); }
    void SettleAnswered(const Response& answer);  // before the reaction ends: later calls no longer hang on it

    // For whoever cannot wait for long: tries at once, and is "offline" when calls fail more often than this outlasts.
    Task<Response> AnswerOrFailure(Task<Response> answer, int outlasted = 0);
    Task<> Rest();         // after a failure: for a moment, or until somebody asks for an answer
    Task<bool> SendAll();  // ends at a failure too, and answers false
    int Count() const { return int(_calls.size()); }

    void SaveNow() { _saver.SaveNow(); }
    void Clear() { std::exchange(_calls, {}); }  // the preferences were wiped

private:
    UnansweredCallPtr Append(UnansweredCall call);
    Task<> SendInOrder();
    void Settle(UnansweredCallPtr settled, const Response& answer);

    PlayerPrefsPro& _preferences;
    CancelToken _life;
    Sender _send;
    FrameSaver _saver;
    std::vector<UnansweredCallPtr> _calls;
    bool _isSending = false;
    bool _isAsked = false;  // since the last failure
    int _failures = 0;
};
