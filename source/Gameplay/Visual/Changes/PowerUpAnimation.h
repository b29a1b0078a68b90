#pragma once
#include "Gameplay/Pieces/Effects/PeriodicShake.h"
#include "Gameplay/Visual/AnimationHandler.h"
#include "Gameplay/Visual/PowerUpPlaying.h"

struct PowerUpAnimData;

// A power-up that the player has used: its effect first, then what it does.
// Through a row or a column that runs as a wave.
class PowerUpAnimation : public AnimationHandlerOf<Core::PowerUpChange>
{
public:
    Core::ChangeType Type() const override { return Core::ChangeType::PowerUp; }
    void Fields(FieldList& f) override;

protected:
    Task<> Play(GridView& grid, std::shared_ptr<Core::PowerUpChange> change) override;

private:
    Task<> Show(GridView& grid, std::shared_ptr<Core::PowerUpChange> change, std::shared_ptr<Tasks> beside) const;
    Task<> AllowNextAfter(Tasks falls, CancelToken level) const;
    Task<> PlayPowerUpAnimation(GridView& grid, Core::PowerUpType type, Vector2Int cell) const;
    Task<> PlayRocketAnimation(
        GridView& grid, std::shared_ptr<Core::PowerUpChange> change, std::shared_ptr<Tasks> beside) const;

    AssetRef<PowerUpAnimData> _powerUpAnimData;
    float _rowPowerUpSpeed = 15, _columnPowerUpSpeed = 45;  // cells a second
    ShakeParams _explodeCellShakeParams{
        .Duration = 0.25f, .Speed = 30, .Magnitude = 0.08f, .Delay = 0.34f};  // when the hammer has come down
    Service<PowerUpPlaying> _powerUpPlaying;
};
