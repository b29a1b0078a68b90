#pragma once
#include "Common/Sound/AudioPlayer.h"
#include "Engine/Draw/Text.h"
#include "Gameplay/Pieces/Animation/PieceAnimationData.h"
#include "Gameplay/Pieces/PieceView.h"
#include "Gameplay/UI/Goals/GoalCounter.h"
#include "Gameplay/Visual/GridView.h"
#include "Gameplay/Visual/Obstacles/CurtainChainView.h"

class HudServices;

// On a piece of the board that collects others: its health is the number that it still waits for. It lies somewhere
// below that piece, and learns from it what to count.
class GridTargetItem : public GoalCounter
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Task<> InitItem();
    void CountOtherHits();
    std::optional<int> UnitsOf(const Core::NeedTargetUpdate& update) const override;
    Vector3 EndOfFlights() const override { return OnScreen(_targetTrans->Position()); }
    PictureRef FlyingIcon() const override { return _targetSprite; }
    void SetTargetCount() override;
    void Moved() override;
    void Counted(bool isFirst) override;

    Ref<Text> _txtTargetCount;
    Ref<SceneObject> _targetTrans;  // where they arrive
    AssetRef<AudioPlayer> _hitSFX;
    Service<HudServices> _services;
    Service<GridView> _gridView;
    Service<Topic<Core::AfterMovePlay>> _afterMove;
    Ref<PieceView> _pieceView;
    Core::PieceId _targetPieceId{};
    PictureRef _targetSprite;
    Ref<PieceAnimationData> _destroyAnim;  // waits until all are there
    Ref<CurtainChainView> _curtainChain;
};
