#pragma once
#include "Engine/Scene/Scene.h"

class Sprite;

// A step that melts away once the player has landed on it.
class JumpUpDirectionPlatform : public Component
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    void Melt();

    int _delay = 2;  // seconds
    Ref<Sprite> _renderer;
    bool _isMelting = false;
};
