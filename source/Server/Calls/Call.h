#pragma once
#include "Engine/Base/Format.h"
#include "Engine/Data/Fields.h"
#include "Server/Calls/Definitions.h"
#include "Server/Calls/Ids.h"
#include "Server/Calls/Refusal.h"
#include "Server/Calls/ServerSettings.h"
#include "Server/Database/Database.h"

namespace Server
{
class Signer;
class Sockets;

// One request while it is carried out, inside one transaction. Whatever throws undoes all of it.
struct Call
{
    Database& Db;
    Definitions& Defs;
    const ServerSettings& Settings;
    const Signer& Signing;
    Sockets& Realtime;

    int64_t Now = 0;      // Unix seconds
    PlayerId Player = 0;  // whom the token names, whatever ids the payload holds
    std::string Payload;
    int64_t Waited = 0;        // seconds that the request has spent in the game's queue; below 0 if the clock went back
    std::string Host = {};     // "name:8470", as the caller has addressed this server
    std::string Network = {};  // that the request comes from; empty inside the game

    // The game has applied the rules of wallet and events when the player acted, perhaps days ago. Applied at the
    // time of arrival they would take a week's hearts at once and refuse the prizes of an event that has ended.
    int64_t MadeAt() const { return Now - Waited; }

    template <class Record> Record Read() const
    {
        try
        {
            return FromJson<Record>(std::string_view(Payload));
        }
        catch (const BadData& error)
        {
            throw Refusal::BadInput(error.what());
        }
    }

    // Another call in the same transaction: how computer players and the sample world act.
    Call As(PlayerId player, std::string payload = {}) const
    {
        return {Db, Defs, Settings, Signing, Realtime, Now, player, std::move(payload)};
    }
};

// Answers the payload of its answer; most that only change something answer none.
using Procedure = std::string (*)(Call& call);
}  // namespace Server
