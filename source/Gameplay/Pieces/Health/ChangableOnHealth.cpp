#include "Gameplay/Pieces/Health/ChangableOnHealth.h"
#include "Gameplay/Pieces/Health/PieceHealth.h"

void ChangableOnHealth::Created()
{
    if (auto* health = Owner().FindInParents<PieceHealth>())
        health->Changed.Subscribe(Life(), [this](const HealthChanged& change) { OnHealthChange(change.Health); });
}
