#pragma once
#include "Framework/Network/RequestStamp.h"
#include "Framework/Utility/FrameSaver.h"
#include <optional>
#include <vector>

class FieldList;
class PlayerPrefsPro;

struct UnansweredCall
{
    std::string Procedure;
    std::optional<std::string> Payload;
    RequestStamp Stamp;
    CallCondition Condition;
    void Fields(FieldList& f);
};

// The changes that an online build makes and whose answer it has not heard. They are kept among the preferences, so
// that the next start can make them when the game is killed meanwhile. Those of one frame are saved together.
class UnansweredCalls : public Object
{
public:
    explicit UnansweredCalls(PlayerPrefsPro& preferences);

    std::optional<UnansweredCall> Oldest() const;
    int Count() const { return int(All().size()); }
    void Add(UnansweredCall call);
    void Change(const std::string& requestId, const std::string& payload);
    void Settle(const std::string& requestId, bool isDone);  // takes it out, and those that are not to be made now
    Task<> Saved() const { return _saver.Saving(); }         // wait for it before anything is sent
    void SaveNow() { _saver.SaveNow(); }

private:
    std::vector<UnansweredCall> All() const;  // in the order in which they were made
    void Store(const std::vector<UnansweredCall>& calls);

    PlayerPrefsPro& _preferences;
    FrameSaver _saver;
};
