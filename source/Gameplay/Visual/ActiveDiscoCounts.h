#pragma once
// How many launches of each kind are under way that point at their targets first. While one of the first two runs,
// nothing on the board begins to fall.
struct ActiveDiscoCounts
{
    int Disco = 0, DiscoWithBooster = 0;
    int DiscoDisco = 0, Dynamite = 0;

    bool StopFill() const { return Disco > 0 || DiscoWithBooster > 0; }
};
