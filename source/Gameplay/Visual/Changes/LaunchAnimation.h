#pragma once
#include "Common/Scenes/StateManager.h"
#include "Common/Sound/VibrationController.h"
#include "Gameplay/Visual/AnimationHandler.h"

// A booster goes off: in the way of its own template, else at once with everything that it hits.
class LaunchAnimation : public AnimationHandlerOf<Core::LaunchChange>
{
public:
    Core::ChangeType Type() const override { return Core::ChangeType::Launch; }

protected:
    Task<> Play(GridView& grid, std::shared_ptr<Core::LaunchChange> launch) override;

private:
    Task<> Show(GridView& grid, std::shared_ptr<Core::LaunchChange> launch, std::shared_ptr<Tasks> beside) const;
    Task<> Default(GridView& grid, PieceViewHandle booster, std::shared_ptr<Core::LaunchChange> launch,
        std::shared_ptr<Tasks> beside) const;
    Task<> DestroyBooster(GridView& grid, PieceViewHandle booster, std::shared_ptr<Core::LaunchChange> launch) const;

    OptionalService<StateManager> _states;
    OptionalService<const VibrationController> _vibration;
};
