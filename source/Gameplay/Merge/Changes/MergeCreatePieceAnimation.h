#pragma once
#include "Common/Sound/VibrationController.h"
#include "Gameplay/Visual/AnimationHandler.h"

// An egg flies from its button into its cell.
class MergeCreatePieceAnimation : public AnimationHandlerOf<Core::CreatePieceChange>
{
public:
    explicit MergeCreatePieceAnimation(SceneObject* trailStart) : _target(trailStart) {}
    Core::ChangeType Type() const override { return Core::ChangeType::CreatePiece; }

protected:
    Task<> Play(GridView& grid, std::shared_ptr<Core::CreatePieceChange> change) override;

private:
    Ref<SceneObject> _target;  // none: the item appears without a flight
    OptionalService<const VibrationController> _vibration;
};
