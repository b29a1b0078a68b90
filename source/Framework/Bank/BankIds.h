#pragma once
#include <array>
#include <string_view>

// Ids of the wallet and of prizes that several features name.
namespace BankId
{
inline constexpr char Coin[] = "Coin";
inline constexpr char Gem[] = "Gem";
inline constexpr char Heart[] = "Heart";
inline constexpr char Key[] = "Key";
inline constexpr char Crown[] = "Crown";
inline constexpr char ProfileCrown[] = "ProfileCrown";  // what the league counts
inline constexpr char Star[] = "Star";                  // what the teams' tournaments count
inline constexpr char StarCup[] = "StarCup";            // what the level tournament counts
inline constexpr char CurrentStar[] = "CurrentStar";
inline constexpr char Level[] = "Level";
inline constexpr char TutorialLevel[] = "TutorialLevel";
inline constexpr char MiniGameLevel[] = "MiniGameLevel";  // the lowest level that may still offer a game
inline constexpr char PropellerCol[] = "PropellerCol";
inline constexpr char GreenCol[] = "GreenCol";
inline constexpr char MergeMagnet[] = "MergeMagnet";
inline constexpr char MergeBox[] = "MergeBox";  // only shown: a prize waits on the merge board

// What a won level brings to the merge board, in the order in which it flies there.
inline constexpr std::array MergeCurrencies = {"Egg", "Flower", "Candy", "Cake", "Milk", "Wheat", "Cheese"};

// The amount of such an id is a time in minutes.
inline constexpr std::string_view UnlimitedPrefix = "Infinite";
inline constexpr char InfiniteHeart[] = "InfiniteHeart";
inline constexpr char InfiniteX2[] = "InfiniteX2";  // doubles what wins bring to events
constexpr bool IsUnlimited(std::string_view id) { return id.starts_with(UnlimitedPrefix); }
}  // namespace BankId
