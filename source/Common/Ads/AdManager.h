#pragma once
#include "Common/Ads/AdManagerBase.h"

// Adverts that the player chooses to watch for a reward. The first network that has one ready shows it.
class AdManager : public Component
{
public:
    // Seconds between two adverts of one placement; the callers keep the time in the wallet.
    static constexpr int AdCooldown = 240, MergeAdCooldown = 240;

    bool IsReady() { return FirstReady() != nullptr; }
    Task<bool> ShowRewardedAd(AdPlacement placement);  // whether the reward was earned

    void Fields(FieldList& f) override;

private:
    AdManagerBase* FirstReady();

    std::vector<Ref<AdManagerBase>> _adManagers;  // the preferred one first
};
