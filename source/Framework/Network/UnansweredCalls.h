#pragma once
#include "Framework/Network/RequestStamp.h"
#include <optional>
#include <vector>

class FieldList;
class PlayerPrefsPro;

struct UnansweredCall
{
    std::string Procedure;
    std::optional<std::string> Payload;
    RequestStamp Stamp;
    void Fields(FieldList& f);
};

// The changes that an online build has begun to report and whose answer it has not heard. They are kept among the
// preferences, so that the next start can report them when the game is killed meanwhile.
class UnansweredCalls
{
public:
    explicit UnansweredCalls(PlayerPrefsPro& preferences) : _preferences(preferences) {}

    std::vector<UnansweredCall> All() const;  // in the order in which they were made
    void Add(UnansweredCall call);
    void Remove(const std::string& requestId);

private:
    void Store(const std::vector<UnansweredCall>& calls);

    PlayerPrefsPro& _preferences;
};
