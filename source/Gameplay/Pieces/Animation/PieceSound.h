#pragma once
#include "Engine/Scene/Scene.h"
#include "Gameplay/Pieces/IIngameSoundManager.h"

// A sound of the level's present phase, played by an event of the piece animation on whose object it stands.
class PieceSound : public Component
{
public:
    void Play();

    void Fields(FieldList& f) override { f("id", _id); }
    void Actions(ActionList& a) override;

private:
    SoundType _id{};
};
