/*
 * Makes up requests for a server that must cope with anything, starting from ones that make sense.
 * NextRequest picks a procedure or another address and gives it a Payload; that is either one odd
 * word or a copy of Everything in which Damage has replaced some values. Garbled then may spoil
 * the finished text, so that both valid JSON with wrong values and broken JSON occur. All choices
 * come from Dice, so its seed and the order of the calls decide the whole series.
 */
#pragma once
#include "Engine/Data/Random.h"
#include "Server/Procedures.h"
#include "Server/ServerWorld.h"

// Draws requests that make sense and damages them. With --gtest_shuffle each run draws others.
struct DamagedWorld : ServerWorld
{
    // Without shuffling the seed is 1 and each run draws the same requests. With it the seed is
    // that of GoogleTest, so a failing series can be drawn again by passing the same
    // --gtest_random_seed.
    Random Dice{GTEST_FLAG_GET(shuffle) ? uint64_t(testing::UnitTest::GetInstance()->random_seed()) : 1};

    // One payload with the members of all requests: each procedure reads its own.
    const Json Everything = Json::Parse(R"({
        "Items": [{"Id": "Coin", "Value": 5}, {"Id": "Heart", "Value": 2}, {"Id": "Level", "Value": 1}, {"Id": "Star", "Value": 2},
            {"Id": "StarCup", "Value": 2}, {"Id": "ProfileCrown", "Value": 1}, {"Id": "InfiniteHeart", "Value": 5},
            {"Id": "CurrentStar", "Value": 8}, {"Id": "PropellerCol", "Value": 9}],
        "Meta": {"reason": "test"}, "Id": "Chest", "EventId": "Chest", "MissionId": "open1", "LevelIndex": 0,
        "MidNightTs": 1714521600, "Currency": "Heart", "TargetUser": null, "ExchangeId": "exchange-1", "Amount": 1,
        "ReceiverId": "player-2", "Code": 13, "Subject": "RoleChanged", "Persistent": true, "Logo": "Logo1", "Name": "a",
        "TeamType": 0, "RequiredLevel": 0, "UnlockLevel": -1, "OpenState": -1, "Limit": 10, "DisplayName": "Anna",
        "Avatar": "{\"a\":0}", "SearchPattern": "a", "LeaderboardId": "Level_Leaderboard", "Cursor": "0",
        "OwnersId": ["player-1"], "Value": {"VersionNo": 1}, "BundleId": "bundle-1", "Token": "a", "Create": true,
        "Number": 1, "Action": "write", "ChannelId": "team-1", "MessageId": "message-4", "Content": null})");
    // Replacements for any value, whatever its type: numbers at and beyond the limits of integers,
    // texts that look like queries, paths or JSON, ids that may or may not exist, and words with a
    // meaning to some procedure.
    const Json::List Oddities = Json::Parse(R"([
        null, true, 0, -1, 1, 2, 2147483647, -2147483648, 9223372036854775807, -9223372036854775808,
        18446744073709551615, 1e308, 0.5, "", "\u0000", "%", "' OR 1=1; DROP TABLE players; --", "../../x", "سلام", "{}",
        "player-1", "player-2", "player-3", "player-0", "player-99999999999999999999", "team-1", "team-2", "gift-1",
        "tournament-1", "tournament-2", "tournament-3", "exchange-2", "Infinite", "InfiniteCoin", "Crown", "Heart",
        "PropellerMadness", "DailyReward1", "login", "Team_Leaderboard", "Team_Leaderboard_IR", "join", "update",
        "remove", "leave", [], [null], [[]], {}, {"Id": null}])")
                                    .Items();

    void Damage(Json& value)
    {
        // Walks down to one random place and replaces what is there. An object is entered in 95 of
        // 100 cases and a list in 80, so a hit on Items mostly changes one entry and sometimes the
        // whole list. An empty object or list is replaced itself, as there is nothing in it to
        // pick.
        if (value.IsObject() && !value.Members().empty() && Dice.Chance(0.95f))
            Damage(Dice.Pick(value.Members()).Value);
        else if (value.IsList() && !value.Items().empty() && Dice.Chance(0.8f)) Damage(Dice.Pick(value.Items()));
        else value = Dice.Chance(0.03f) ? Json(std::string(size_t(Dice.Next(1, 300'000)), 'x')) : Dice.Pick(Oddities);
    }
    std::string Word()
    {
        const Json& odd = Dice.Pick(Oddities);
        // A text goes without its JSON quotes, ready for an address; other values are written as
        // JSON, so null becomes the word null.
        return odd.IsText() ? odd.AsText() : odd.Text();
    }
    std::string Garbled(std::string text)
    {
        // Nine of ten texts stay whole. The others are cut short, possibly to nothing, or get one
        // random byte, which can break the UTF-8 as well as the JSON. An empty text has no byte to
        // pick.
        if (text.empty() || Dice.Chance(0.9f)) return text;
        if (Dice.Chance(0.5f)) return text.substr(0, size_t(Dice.Next(0, int(text.size()))));
        Dice.Pick(text) = char(Dice.Next(0, 256));
        return text;
    }
    std::string Payload()
    {
        if (Dice.Chance(0.35f)) return Word();
        Json payload = Everything;
        // Between 0 and 8 damages, as Next leaves out its upper bound. With 0 the payload stays
        // sensible, so that some requests succeed and later ones find data to work on.
        for (int damages = Dice.Next(0, 9); damages > 0; --damages) Damage(payload);
        return Garbled(payload.Text());
    }

    WebRequest NextRequest(const Player& player)
    {
        // The places {0} and {1} are filled with odd words; an address without them ignores the
        // words.
        static const std::vector<std::pair<const char*, const char*>> others = {{"POST", "/session/device"},
            {"POST", "/session/custom"}, {"PUT", "/account"}, {"POST", "/account/social"}, {"POST", "/friends/import"},
            {"GET", "/notifications?limit={0}&cursor={1}"}, {"DELETE", "/notifications?ids={0}"},
            {"POST", "/friends?ids={0}"}, {"DELETE", "/friends?ids={0}"}, {"POST", "/friends/block?names={0}"},
            {"GET", "/groups?limit={0}"}, {"DELETE", "/groups/{0}"}, {"POST", "/groups/{0}/leave"},
            {"POST", "/groups/team-1/promote?users={0}"}, {"POST", "/groups/team-1/demote?users={0}"},
            {"POST", "/groups/{0}/kick?users={1}"}, {"GET", "/channels/team-1/messages?limit={0}&cursor={1}"},
            {"POST", "/sendReport"}, {"GET", "/api/v2/tables/{0}/records?where={1}"}, {"POST", "/call/get_{0}"},
            {"POST", "/call/set_merge_data"}};
        static const auto procedures = Server::ProcedureNames();
        if (Dice.Chance(0.25f))
        {
            auto [method, address] = Dice.Pick(others);
            // A procedure called by its address expects the payload wrapped in an RpcBody, while
            // the other addresses take it as it is.
            std::string body = std::string_view(address).starts_with("/call") ? ToJson(RpcBody{Payload()}) : Payload();
            return RequestOf(player, method, Garbled(Format(address, Word(), Word())), body);
        }
        WebRequest request = CallOf(player, std::string(Dice.Pick(procedures)), Payload());
        // The payload may have been garbled already; this time the text around it can be hit too.
        request.Body = Garbled(request.Body);
        // Only 5000 different ids are drawn, so in a long series some come again with another
        // procedure, payload or player.
        if (Dice.Chance(0.2f)) request.SetHeader("X-Request-Id", std::to_string(Dice.Next(0, 5000)));
        return request;
    }
};
