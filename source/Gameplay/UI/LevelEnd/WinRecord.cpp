#include "Gameplay/UI/LevelEnd/WinRecord.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"

namespace
{
class Record
{
public:
    explicit Record(const UserWallet& wallet) : _wallet(wallet) {}

    void Add(const std::string& id, int value) { Items.push_back({id, value}); }
    void AddIfAny(const std::string& id, int value)
    {
        if (value > 0) Add(id, value);
    }
    // Raises the record `most` when `of` plus the winnings exceeds it.
    void AddNewMost(const std::string& most, const std::string& of, int won)
    {
        AddIfAny(most, _wallet[of] + won - _wallet[most]);
    }

    std::vector<BankItem> Items;

private:
    const UserWallet& _wallet;
};
}  // namespace

std::vector<BankItem> RecordOfWin(const WinFacts& facts, const UserWallet& wallet)
{
    const int rewards = facts.Prize.RewardFactor * facts.PrizeFactor;
    const bool isTutorial = facts.Level == WinFacts::Kind::Tutorial;
    const int wonLevel = facts.LevelNo + 1;
    Record record(wallet);
    record.Add("LevelFactor", facts.Prize.RewardFactor);
    record.Add("PrizeFactor", facts.PrizeFactor);
    if (!isTutorial || facts.LevelNo == 0) record.Add(BankId::Coin, facts.Prize.Coin);
    if (!isTutorial)
    {
        record.Add(BankId::Star, rewards);
        record.Add(BankId::CurrentStar, rewards);
        if (wonLevel >= facts.TournamentUnlock)
        {
            record.Add(BankId::StarCup, rewards);
            record.Add("TotalStarCup", rewards);
            record.AddNewMost("MaxStarCup", BankId::StarCup, rewards);
        }
        if (wonLevel >= facts.PassUnlock) record.Add(BankId::Key, rewards);
    }
    switch (facts.Level)
    {
    case WinFacts::Kind::Tutorial: record.Add(BankId::TutorialLevel, 1); break;
    case WinFacts::Kind::Regular:
        if (!facts.MergeItemKey.empty()) record.Add(facts.MergeItemKey, 5);
        record.Add(BankId::Level, 1);
        break;
    case WinFacts::Kind::Stage:
        record.Add(BankId::Crown, 1);
        record.Add(BankId::ProfileCrown, facts.PrizeFactor);
        record.Add("TotalCrown", facts.PrizeFactor);
        record.AddNewMost("MaxCrown", BankId::ProfileCrown, facts.PrizeFactor);
        break;
    }
    if (facts.IsFirstRegular)
        for (const char* booster : {"Bomb", "Rocket", "Disco"}) record.Add(booster, 3);
    record.AddIfAny(BankId::PropellerCol, facts.Propellers * rewards);
    record.AddIfAny(BankId::GreenCol, facts.Greens * rewards);
    if (!isTutorial && facts.Streak)
    {
        record.AddIfAny("WinStreak", *facts.Streak - wallet["WinStreak"]);
        record.Add("FirstTryWin", 1);
    }
    return std::move(record.Items);
}
