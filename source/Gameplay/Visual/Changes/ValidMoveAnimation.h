#pragma once
#include "Common/Sound/VibrationController.h"
#include "Gameplay/Visual/AnimationHandler.h"

// The player's own move: two pieces glide into each other's cells, then everything follows that comes of it.
class ValidMoveAnimation : public AnimationHandlerOf<Core::ValidMoveChange>
{
public:
    Core::ChangeType Type() const override { return Core::ChangeType::ValidMove; }
    void Fields(FieldList& f) override;

protected:
    Task<> Play(GridView& grid, std::shared_ptr<Core::ValidMoveChange> move) override;

private:
    Task<> Show(GridView& grid, std::shared_ptr<Core::ValidMoveChange> move, std::shared_ptr<Tasks> beside) const;
    Task<> Exchange(GridView& grid, std::shared_ptr<Core::ValidMoveChange> move, std::shared_ptr<Tasks> beside) const;

    float _duration = 0.2f;  // seconds
    AssetRef<AudioPlayer> _moveSFX;
    OptionalService<const VibrationController> _vibration;
};
