#include "Gameplay/Visual/Changes/EndGameAnimation.h"
#include "Engine/Scene/SceneObject.h"
#include "Gameplay/Visual/ParticleStartPos.h"

using namespace Core;

EndGameAnimation::EndGameAnimation()
{
    if (auto* marker = Memory()->In().Find<ParticleStartPos>()) _startPos = marker->Owner();
}

void EndGameAnimation::Fields(FieldList& f)
{
    AnimationHandler::Fields(f);
    f.FIELDS(_delayBetweenParticles, _delayBetweenLaunches);
}

Task<> EndGameAnimation::Play(GridView& grid, std::shared_ptr<GameWinChange> win)
{
    InState ending(_states, GameStates::LevelEnding);
    auto beside = std::make_shared<Tasks>();
    co_await PlayBeside(grid, Show(grid, win, beside), beside);
}

// Falls leave new boosters, which go off once the board rests. Earlier, they would empty columns that fill up again
// only after every cascade before.
static bool IsStillFallingBefore(const GameWinChange& win, const LaunchChange& launch)
{
    const auto changes = win.SubChanges();
    return std::any_of(changes.begin(), std::ranges::find(changes, &launch),
        [](const Change* earlier) { return earlier->Type == ChangeType::Fill && !earlier->IsCompletedRecursive(); });
}

Task<> EndGameAnimation::Show(GridView& grid, std::shared_ptr<GameWinChange> win, std::shared_ptr<Tasks> beside)
{
    {
        auto playing = win->MarkPlaying();
        SetAnimationChanged(grid);
        beside->push_back(PlayInParallel(grid, win->SubChanges(), TypeQuery::With(ChangeType::Fill)));

        Tasks trails;
        for (DestroyChange* destroy : win->GetSubChangesOfType<DestroyChange>(false))
        {
            trails.push_back(AnimateDestroy(grid, Share(destroy), win->CancellationToken()));
            co_await DelayIfAny(_delayBetweenParticles, win->CancellationToken());
        }
        co_await WaitForTask(grid, All(std::move(trails)), win->CancellationToken());
        for (LaunchChange* launch : win->GetSubChangesOfType<LaunchChange>(false))
        {
            while (IsStillFallingBefore(*win, *launch)) co_await NextFrame(win->CancellationToken());
            if (AnimationHandler* handler = GetHandler(ChangeType::Launch))
                beside->push_back(handler->Play(grid, Share(launch)));
            co_await DelayIfAny(_delayBetweenLaunches, win->CancellationToken());
            SetAnimationChanged(grid);
        }
        for (size_t i = 0; i < beside->size(); ++i) co_await (*beside)[i].Ended();
    }
    beside->push_back(PlayInParallel(grid, win->SubChanges()));
}

Task<> EndGameAnimation::AnimateDestroy(GridView& grid, std::shared_ptr<DestroyChange> destroy, CancelToken token) const
{
    if (_endGameTrailFactory) co_await PlayTrail(grid, destroy->Piece, token);
    if (_soundManager) _soundManager->PlaySound(SoundType::EndGameBoosters);
    destroy->IsCreateFake = true;
    if (AnimationHandler* handler = GetHandler(ChangeType::Destroy)) co_await handler->Play(grid, destroy);
}

Task<> EndGameAnimation::PlayTrail(GridView& grid, PiecePointer to, CancelToken token) const
{
    struct Returned  // to its pool on every way out
    {
        Ref<SceneObject> Trail;
        ~Returned()
        {
            if (Trail) Trail->Dispose();
        }
    };
    {
        EndGameTrail& trail = _endGameTrailFactory->Create();
        Returned flying{trail.Owner()};
        flying.Trail->SetActive(false);
        if (_startPos) flying.Trail->SetPosition({_startPos->Position().X, _startPos->Position().Y, 0});
        PieceViewHandle piece = grid.GetPiece(to);
        if (SceneObject* target = flying.Trail->Child("Target"))
            target->SetPosition(piece ? piece->Owner().Position() : Vector3());
        flying.Trail->SetActive(true);
        if (Timeline* sequence = trail.Sequencer()) co_await sequence->Play().Done(token);
    }
    co_await NextFrame(token);
}
