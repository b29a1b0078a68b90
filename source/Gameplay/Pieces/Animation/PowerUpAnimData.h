#pragma once
#include "Board/Pieces/PieceId.h"
#include "Engine/Scene/Template.h"
#include <map>

struct PowerUpEffect
{
    Core::PowerUpType PowerUpType{};
    AssetRef<Template> SequencerController;  // plays by itself
    float Duration = 0;                      // seconds
    void Fields(FieldList& f);
};

// What is shown when the player uses a power-up: board/power-ups.
struct PowerUpAnimData
{
    const PowerUpEffect* GetAnimation(Core::PowerUpType type) const;
    void Fields(FieldList& f);

private:
    std::map<Core::PowerUpType, PowerUpEffect> _powerUpAnims;
};
