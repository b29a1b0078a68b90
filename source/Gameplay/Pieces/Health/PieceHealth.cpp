#include "Gameplay/Pieces/Health/PieceHealth.h"
#include "Gameplay/Pieces/PieceView.h"

void PieceHealth::Created()
{
    Owner().Get<PieceView>().Spawned.Subscribe(Life(), [this](const PieceSpawned&) {
        DataSetFrom = false;
        Set(StartingHealth());
    });
}

const Core::HealthData* PieceHealth::Rules() const
{
    return _kind && _kind->Rules && _kind->Rules->Health ? &*_kind->Rules->Health : nullptr;
}

void PieceHealth::Hit()
{
    if (!NeverDestroys() && CurrentHealth >= 1) Set(CurrentHealth - 1);
}

void PieceHealth::SetDataFrom(const Core::PieceData& piece)
{
    DataSetFrom = true;
    Set(piece.Health);
}

void PieceHealth::Set(int health)
{
    CurrentHealth = health;
    Changed.Publish({health});
}
