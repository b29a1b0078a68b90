#include "MiniGames/WitchYouSaw/WitchYouSawData.h"
#include "Engine/Data/Random.h"
#include <numeric>

WitchYouSawRound WitchYouSawData::Round(int index) const
{
    constexpr int LeftUnshown = 4;
    if (index < std::ssize(Rounds)) return Rounds[size_t(index)];
    return {.ImageCount = int(Sprites.size()) - LeftUnshown, .ShowingTime = 2, .Reward = 1};
}

WitchYouSawDeal WitchYouSawData::Deal(Random& random, int imageCount, int slots, int answers, bool didntSaw) const
{
    std::vector<int> all(Sprites.size());
    std::iota(all.begin(), all.end(), 0);
    random.Shuffle(all);
    const auto split = all.begin() + std::clamp(imageCount, 1, int(all.size()) - 1);
    const std::vector<int> candidates(all.begin(), split), notShown(split, all.end());

    WitchYouSawDeal deal;
    for (int i = 0; i < slots; ++i) deal.Shown.push_back(random.Pick(candidates));
    deal.CorrectAnswer = random.Next(0, answers);

    const std::vector<int>& right = didntSaw ? notShown : deal.Shown;
    std::vector<int> wrong = didntSaw ? deal.Shown : notShown;
    std::ranges::sort(wrong);
    wrong.erase(std::unique(wrong.begin(), wrong.end()), wrong.end());  // a figure may have stood there twice
    random.Shuffle(wrong);
    for (int id = 0, next = 0; id < answers; ++id)
        if (id == deal.CorrectAnswer)
            deal.Answers.push_back(right[size_t(random.Next(0, std::min(imageCount, int(right.size()))))]);
        else deal.Answers.push_back(wrong[size_t(next++) % wrong.size()]);
    return deal;
}
