#pragma once
#include "Gameplay/Visual/AnimationHandler.h"
#include "Gameplay/Visual/Changes/PieceCounter.h"

// Like pieces in a line pop together.
class MatchAnimation : public AnimationHandlerOf<Core::MatchChange>
{
public:
    MatchAnimation();
    Core::ChangeType Type() const override { return Core::ChangeType::Match; }
    void Fields(FieldList& f) override;

protected:
    Task<> Play(GridView& grid, std::shared_ptr<Core::MatchChange> match) override;

private:
    using Pieces = std::vector<PieceViewHandle>;
    Task<> Show(GridView& grid, std::shared_ptr<Core::MatchChange> match, std::shared_ptr<Tasks> beside);
    Task<Pieces> WaitForPieces(GridView& grid, std::shared_ptr<Core::MatchChange> match) const;
    static bool AreCovered(const GridView& grid, const Core::MatchChange& match);
    static Pointers GetDependentPieces(const Core::MatchChange& match);
    void Pop(GridView& grid, Core::MatchChange& match, const Pieces& pieces, Tasks& beside);
    Task<> PlayDestroyAnim(GridView& grid, PieceViewHandle piece, bool isGoal, CancelToken token) const;
    void PlayMatchSound(bool isAutoMatch);

    float _shrinkDuration = 0.3f, _delay = 0.1f;  // seconds
    AssetRef<AudioPlayer> MatchSFX;               // a clip for each step of a cascade, the player's own match first
    int _matchIndex = 0;                          // of the next step within this move
    PieceCounter _counter;
    Service<Topic<Core::AfterMovePlay>> _moveEnded;
};
