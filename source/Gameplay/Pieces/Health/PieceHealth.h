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

    int StartingHealth() const { return Rules() ? Rules()->Health : 0; }
    bool NeverDestroys() const { return Rules() && Rules()->NeverDestroys; }
    void Hit();
    void SetDataFrom(const Core::PieceData& piece);
    bool CorrespondsTo(const Core::PieceData& piece) const { return piece.HasHealth && piece.Health == CurrentHealth; }

    void Created() override;  // begins anew whenever the view is spawned

private:
    const Core::HealthData* Rules() const;  // none for a piece that one hit removes
    void Set(int health);
    OptionalService<const PieceKind> _kind;
};
