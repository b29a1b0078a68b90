#pragma once
#include "Common/Scenes/StateManager.h"
#include "Gameplay/Pieces/IIngameSoundManager.h"
#include "Gameplay/Visual/AnimationHandler.h"

// The end of a won level: trails fly to the pieces that the remaining moves turn into boosters, and the boosters that
// are left go off one by one.
class EndGameAnimation : public AnimationHandlerOf<Core::GameWinChange>
{
public:
    EndGameAnimation();
    Core::ChangeType Type() const override { return Core::ChangeType::GameWin; }
    void Fields(FieldList& f) override;

protected:
    Task<> Play(GridView& grid, std::shared_ptr<Core::GameWinChange> win) override;

private:
    Task<> Show(GridView& grid, std::shared_ptr<Core::GameWinChange> win, std::shared_ptr<Tasks> beside);
    Task<> AnimateDestroy(GridView& grid, std::shared_ptr<Core::DestroyChange> destroy, CancelToken token) const;
    Task<> PlayTrail(GridView& grid, Core::PiecePointer to, CancelToken token) const;

    float _delayBetweenParticles = 0.15f, _delayBetweenLaunches = 0.1f;  // seconds
    Ref<SceneObject> _startPos;                                          // of the trails; none on a bare board
    OptionalService<IEndGameTrailFactory> _endGameTrailFactory;
    OptionalService<IIngameSoundManager> _soundManager;
    OptionalService<StateManager> _states;
};
