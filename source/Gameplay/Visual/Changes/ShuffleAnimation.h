#pragma once
#include "Gameplay/Visual/AnimationHandler.h"
#include "Gameplay/Visual/PowerUpPlaying.h"

struct PowerUpAnimData;

// The pieces of the board change places, all at once.
class ShuffleAnimation : public AnimationHandlerOf<Core::ShuffleChange>
{
public:
    Core::ChangeType Type() const override { return Core::ChangeType::Shuffle; }
    void Fields(FieldList& f) override;

protected:
    Task<> Play(GridView& grid, std::shared_ptr<Core::ShuffleChange> shuffle) override;

private:
    Task<> PlayShuffleAnimation(GridView& grid) const;
    Tasks Exchange(GridView& grid, const Core::SwapData& swap) const;

    AssetRef<PowerUpAnimData> _powerUpAnimData;
    float _shuffleTime = 0.5f, _restTime = 0.5f;  // seconds
    Ease _ease = Linear;
    Service<PowerUpPlaying> _powerUpPlaying;
};
