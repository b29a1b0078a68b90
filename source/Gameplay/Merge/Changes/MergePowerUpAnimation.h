#pragma once
#include "Gameplay/Visual/AnimationHandler.h"

// A tile opens by a hit on its lock. No hammer is shown: the lock just breaks.
class MergePowerUpAnimation : public AnimationHandlerOf<Core::PowerUpChange>
{
public:
    Core::ChangeType Type() const override { return Core::ChangeType::PowerUp; }

protected:
    Task<> Play(GridView& grid, std::shared_ptr<Core::PowerUpChange> change) override
    {
        auto playing = change->MarkPlaying();
        SetAnimationChanged(grid);
        co_await PlayInParallel(grid, change->SubChanges());
        SetAnimationChanged(grid);
    }
};
