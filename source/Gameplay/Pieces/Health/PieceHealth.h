#pragma once
#include "Engine/Scene/Scene.h"
#include "Engine/Services/Topic.h"
#include "Gameplay/Pieces/PieceEvents.h"
#include "Gameplay/Pieces/PieceKind.h"

// How many hits the piece on the board still shows.
class PieceHealth : public Component
{
public:
    int CurrentHealth = 0;
    bool DataSetFrom = false;  // taken from the board model, not from a fresh piece
    Topic<HealthChanged> Changed;

    void Init(const PieceKind* kind) { _kind = kind ? *kind : PieceKind{}; }
    int StartingHealth() const { return _kind.Rules && _kind->Health ? _kind->Health->Health : 0; }
    bool NeverDestroys() const { return _kind.Rules && _kind->Health && _kind->Health->NeverDestroys; }
    void Hit();
    void SetDataFrom(const Core::PieceData& piece);
    bool CorrespondsTo(const Core::PieceData& piece) const { return piece.HasHealth && piece.Health == CurrentHealth; }

    void Created() override;  // begins anew whenever the view is spawned

private:
    void Set(int health);
    PieceKind _kind;
};
