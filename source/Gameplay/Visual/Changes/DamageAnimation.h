#pragma once
#include "Common/Sound/VibrationController.h"
#include "Gameplay/Visual/AnimationHandler.h"

// A piece loses one point of its health and stays.
class DamageAnimation : public AnimationHandlerOf<Core::DamageChange>
{
public:
    Core::ChangeType Type() const override { return Core::ChangeType::Damage; }

protected:
    Task<> Play(GridView& grid, std::shared_ptr<Core::DamageChange> damage) override;

private:
    void Hit(GridView& grid, Core::DamageChange& damage, const PieceViewHandle& piece) const;
    OptionalService<const VibrationController> _vibration;
};
