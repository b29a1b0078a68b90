#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace Server
{
// Rows are numbered from 1; 0 is none.
using PlayerId = int64_t;
using TeamId = int64_t;

// How the rows of one table are named to the game: "team-12". The chat keeps messages and requests for lives in one
// map, so the numbers alone would not do.
struct IdKind
{
    std::string_view Prefix;

    std::string operator()(int64_t row) const;  // empty for none
    int64_t Parse(std::string_view id) const;   // 0 when it is no id of this kind
};

namespace Ids
{
inline constexpr IdKind Player{"player-"}, Team{"team-"}, Message{"message-"}, Exchange{"exchange-"}, Gift{"gift-"},
    Bundle{"bundle-"}, Notification{"notification-"}, Heat{"tournament-"};
}

// Looks random, and is the same for the same arguments on every machine. Nothing secret may rest on it.
uint64_t Scramble(int64_t first, int64_t second = 0);
uint64_t Scramble(int64_t first, std::string_view second);
}  // namespace Server
