#pragma once
#include "Engine/Motion/Skeleton.h"
#include "Engine/Tasks/Loop.h"
#include "Gameplay/Pieces/Health/ChangableOnHealth.h"

// Gives cobs the colour of their kernels, and lets the first one swell and pop when the piece is hurt.
class CornHealth : public ChangableOnHealth
{
public:
    // The last hit changes no health: the piece's Destroy timeline calls this.
    void PopCob(int cob) { PlayDestroyAnim(cob).Forget(); }

    void Created() override;
    void Fields(FieldList& f) override;
    void Actions(ActionList& a) override;

private:
    void OnHealthChange(int health) override;
    void PlayIdleAnim();
    Task<> PlayDestroyAnim(int cob);

    std::vector<Ref<Skeleton>> _cornsSkeleton;
    std::vector<Colour> _colors;  // of the kernels, cob by cob
    std::string _attachmentName;  // their picture
    std::string _idleAnim, _damageAnim, _destroyedAnim;
    float _damageAnimTime = 1;  // seconds from the damage clip to the destroyed one
    int _health = 0;
};
