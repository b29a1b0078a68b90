#pragma once
#include "Engine/Tasks/Loop.h"
#include "Gameplay/Pieces/Health/ChangableOnHealth.h"
#include "Gameplay/Pieces/PieceView.h"

// The cracks of a block of ice that lies over two cells.
class IceHealth : public ChangableOnHealth
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    struct IceAnimData
    {
        std::string IdleAnim;
        void Fields(auto& f) { f("IdleAnim", IdleAnim); }
    };
    void OnHealthChange(int health) override { PlayAnimation(health, 1); }
    void PlayAnimation(int health, double speed);
    Task<> SpawnedAction();
    void TurnToOtherCell();

    Ref<PieceView> _pieceView;
    Ref<Skeleton> _iceSkeletonAnimation;
    Ref<SceneObject> _animParent;            // drawn for a second cell on the right
    std::vector<IceAnimData> _iceAnimsData;  // by health; the last one also serves all above it
};
