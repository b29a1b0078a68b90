#pragma once
#include "Framework/Bank/BankItem.h"
#include "Framework/Tournament/Leaderboard.h"
#include "Meta/Tournament/Parts/TournamentMarks.h"

#include <algorithm>
#include <span>

// The rows of a page of an answer; none where the page or its list is missing.
template <class Page> auto RecordsOf(const std::optional<Page>& page)
{
    using Records = typename decltype(Page::Records)::value_type;
    return page && page->Records ? *page->Records : Records();
}

inline const LeaderboardRecord* FindOwnRecord(std::span<const LeaderboardRecord> records, const TournamentMarks& marks)
{
    auto own = std::ranges::find_if(records, [&](const auto& record) { return marks.IsMe(record.UserData.Id); });
    return own == records.end() ? nullptr : &*own;
}

// Ranks count from 1, and 0 is no rank.
inline int OwnRank(std::span<const LeaderboardRecord> records, const TournamentMarks& marks)
{
    const LeaderboardRecord* own = FindOwnRecord(records, marks);
    return own ? own->Rank : 0;
}

// Empty for a rank without a prize.
inline std::vector<BankItem> PrizeOfRank(std::span<const BankItemList> prizes, int rank)
{
    return rank >= 1 && rank <= std::ssize(prizes) ? prizes[size_t(rank - 1)].Items : std::vector<BankItem>();
}

// The entry of a list that begins with rank 1. The last one also serves all lower ranks, and a player without one.
template <class T> const T& EntryOfRank(const std::vector<T>& entries, int rank)
{
    return entries.at(rank >= 1 && rank <= std::ssize(entries) ? size_t(rank - 1) : entries.size() - 1);
}
