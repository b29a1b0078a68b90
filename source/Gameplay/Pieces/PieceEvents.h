#pragma once
// Events of one piece view.
struct PieceSpawned
{};  // it was taken from its pool
struct PieceReturned
{};  // it returns to its pool
struct HealthChanged
{
    int Health = 0;
};
