#pragma once
#include "Common/Sound/AudioPlayer.h"
#include "Common/Text/Language.h"
#include "Engine/Draw/Text.h"
#include "Gameplay/Pieces/PieceAnimationData.h"
#include "Gameplay/Pieces/PieceHealth.h"
#include "Gameplay/Pieces/PieceView.h"
#include "Gameplay/UI/Goals/GoalCounter.h"

// On a piece of the board that collects others: its health is the number that it still waits for.
class GridTargetItem : public GoalCounter
{
public:
    void Init(Language& language) { _language = &language; }
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Task<> InitItem();
    std::optional<int> UnitsOf(const Core::NeedTargetUpdate& update) const override;
    Vector3 EndOfFlights() const override { return OnScreen(_targetTrans->Position()); }
    PictureRef FlyingIcon() const override { return _targetSprite; }
    void SetTargetCount() override;
    void Moved() override;
    void Counted(bool isFirst) override;

    Language* _language = nullptr;
    Ref<PieceView> _pieceView;
    Core::PieceId _targetPieceId{};
    PictureRef _targetSprite;
    Ref<Text> _txtTargetCount;
    Ref<SceneObject> _targetTrans;         // where they arrive
    Ref<PieceAnimationData> _destroyAnim;  // waits until all are there
    Ref<Component> _curtainChain;
    std::shared_ptr<const AudioPlayer> _hitSFX;
};
