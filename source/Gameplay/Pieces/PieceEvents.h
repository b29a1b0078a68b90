#pragma once

// Events of one piece view.
struct PieceSpawned
{};  // it was taken from its pool
struct PieceReturned
{};  // it goes back there
struct HealthChanged
{
    int Health = 0;
};
