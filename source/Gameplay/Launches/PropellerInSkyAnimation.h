#pragma once
#include "Board/Utility/AnimRandom.h"
#include "Engine/Motion/Motion.h"
#include "Gameplay/Launches/PieceLaunchAnimationHandler.h"
#include "Gameplay/Visual/VisualLockedPieces.h"

// A propeller strikes around itself, rises, and flies to the target that the board model has chosen. What happens there
// waits until it has landed.
class PropellerInSkyAnimation : public PieceLaunchAnimationHandler
{
public:
    void Fields(FieldList& f) override;

protected:
    using Changes = std::vector<Core::Change*>;

    Task<> Launch(
        GridView& grid, LaunchPointer launch, PieceViewHandle booster, std::shared_ptr<Tasks> beside) override;

    static CellView* FindTarget(const GridView& grid, const Core::LaunchChange& launch);
    // Takes out of the list what happens at the target, in any cell of the piece that stands there.
    static Changes RemoveDestinationChanges(const GridView& grid, const Core::PiecePointer& target, Changes& changes);
    Task<> Drift(PieceViewHandle booster, CancelToken flying) const;  // aside, until it flies
    Task<> FlyTo(GridView& grid, LaunchPointer launch, PieceViewHandle booster) const;

    AssetRef<AudioPlayer> _normalPieceSFX, _flightSFX;

private:
    static bool IsCorrespondTo(const CellView* cell, Vector2Int coord);
    Task<> WaitForTarget(GridView& grid, LaunchPointer launch) const;
    Task<> ExternalWait(
        GridView& grid, const PieceViewHandle& booster, Core::Change& launch, PieceAnimation state) const;
    Task<> PlayAround(GridView& grid, std::shared_ptr<Changes> around, std::shared_ptr<Tasks> beside) const;

    float _propellerCurveFactor = 2;        // how far its way is bent; 1: straight
    float _propellerSpeed = 9;              // units a second
    int _postLaunchDelayMillisecond = 150;  // before it lands it begins to dive
    OptionalService<Core::AnimRandom> _random;
    OptionalService<VisualLockedPieces> _visualLockedPieces;
};
