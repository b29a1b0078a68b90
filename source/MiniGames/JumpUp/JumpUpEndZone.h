#pragma once
#include "Engine/Scene/Scene.h"

class AudioPlayer;
class JumpUpPlayer;

// Ends the run, with a burst of its object's particles, when the cat comes into its body: the tide, and the summit,
// where there is nowhere left to jump.
class JumpUpEndZone : public Component
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    void OnReached(JumpUpPlayer& player);

    bool _isDeadly = false;
    AssetRef<AudioPlayer> _sound;
};
