#pragma once
#include "Common/Sound/VibrationController.h"
#include "Gameplay/Visual/AnimationHandler.h"

// A refused move: the piece gives a nudge in its direction.
class MoveFailedAnimation : public AnimationHandlerOf<Core::MoveFailedChange>
{
public:
    static constexpr float TotalTime = 0.1f;  // seconds
    Core::ChangeType Type() const override { return Core::ChangeType::MoveFailed; }
    void Fields(FieldList& f) override;

protected:
    Task<> Play(GridView& grid, std::shared_ptr<Core::MoveFailedChange> move) override;

private:
    Task<> Show(GridView& grid, std::shared_ptr<Core::MoveFailedChange> move) const;
    AssetRef<AudioPlayer> _moveSFX;
    OptionalService<const VibrationController> _vibration;
};
