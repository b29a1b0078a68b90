#pragma once
#include <string>
#include <vector>

class FieldList;
class PlayerPrefsPro;

// The players whom this device no longer suggests as friends.
struct DismissedId
{
    std::vector<std::string> Ids;  // in the order in which they were dismissed

    static DismissedId LoadDismissedId(const PlayerPrefsPro& preferences);  // empty when it cannot be read
    bool Contains(const std::string& id) const;
    void AddId(const std::string& id, PlayerPrefsPro& preferences);  // and saves
    void Fields(FieldList& f);
};
