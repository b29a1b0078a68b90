#pragma once
#include "Engine/Scene/Scene.h"

// On the owner of several parts, for its timelines: all parts flinch, except those that are going.
class PlayHitOnChild : public Component
{
public:
    void PlayHit();
    void Actions(ActionList& a) override { a("PlayHit", &PlayHitOnChild::PlayHit); }
};
