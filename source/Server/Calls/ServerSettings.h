#pragma once
#include "Engine/Data/Json.h"
#include "Server/Database/Database.h"
#include <filesystem>

class Assets;
class FieldList;

namespace Server
{
struct SampleAccount;

struct ServerSettings
{
    // From assets/server/settings.json.
    int64_t SessionSeconds = 0;
    std::string Location;                                       // of new players
    int64_t NewAccountsPerHour = 0, NewAccountsPerNetwork = 0;  // both in an hour
    int32_t Version = 0;                                        // the newest build of the game
    bool IsVersionMandatory = false;
    Json Table;  // configuration by class

    std::string InvitePage;  // assets/server/invite.html

    // From the game's own settings, since both sides must agree.
    std::string Key;  // admits to the sign-in
    std::string TableId, TableToken;

    // From whoever starts the server.
    std::filesystem::path File;  // of the database; empty: in memory
    DatabaseOptions Storage;
    bool HasSampleWorld = true;                         // a new database gets computer players and their teams
    bool AcceptsStandInTokens = false;                  // any text counts as the token of an outside account
    bool SharesPlayersClock = false;                    // it runs on the player's device, and trusts requests' times
    std::shared_ptr<const SampleAccount> FirstAccount;  // what the first person to sign in becomes

    static ServerSettings Read(const Assets& assets);
    void Fields(FieldList& f);
};
}  // namespace Server
