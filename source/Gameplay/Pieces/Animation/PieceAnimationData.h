#pragma once
#include "Engine/Motion/Timeline.h"
#include "Gameplay/Pieces/Animation/PieceAnimation.h"
#include <limits>

// How a piece looks after an animation that was interrupted.
enum class PieceAnimCancelBehaviour : uint8_t {
    Kill,      // as far as it had come
    Complete,  // as at its end
};
const NameTable& NamesOf(PieceAnimCancelBehaviour);

enum class PieceAnimPlayFlow : uint8_t {
    CancelAtNext,  // the next animation stops this one
    JoinWithNext,  // plays at the same time as the next entry
};
const NameTable& NamesOf(PieceAnimPlayFlow);

// One animation of a piece: a timeline, and how long a play of it counts.
class PieceAnimationData : public Component
{
public:
    PieceAnimation State = PieceAnimation::Idle;
    Ref<Timeline> Director;
    PieceAnimCancelBehaviour CancelBehaviour{};
    PieceAnimPlayFlow PlayFlow{};
    bool ManualWaitTime = false;  // it lasts WaitTimeMillisecond, not as long as its timeline
    int WaitTimeMillisecond = 0;
    int ExternalWaitTimeMillisecond = 0;  // what other animations wait for it
    bool DynamicWaitTime = false;         // its timeline starts at a signal
    float MaxDynamicWaitTime = std::numeric_limits<float>::max();
    bool DynamicWaitCompleted = false;
    bool AfterPlayDynamicWaitTime = false;  // it lasts until a signal
    float MaxAfterPlayDynamicWaitTime = std::numeric_limits<float>::max();
    bool AfterPlayDynamicWaitCompleted = false;

    void SetDynamicWaitCompleted() { DynamicWaitCompleted = true; }
    void SetAfterPlayDynamicWaitCompleted() { AfterPlayDynamicWaitCompleted = true; }
    void Rearm() { DynamicWaitCompleted = AfterPlayDynamicWaitCompleted = false; }  // for the next piece it shows

    void Created() override;  // without a timeline it takes that of its object
    void Fields(FieldList& f) override;
    void Actions(ActionList& a) override;
};
