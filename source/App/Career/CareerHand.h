#pragma once
#include "App/Tour/Tour.h"
#include <random>

// What a career does to whatever screen it meets. Unlike a tour it cannot know what comes next, so it asks first.
class CareerHand
{
public:
    CareerHand(Tour& tour, int seed) : _tour(tour), _random(unsigned(seed)) {}

    bool Sees(std::string_view name) { return !_tour.Look().Find(name).empty(); }
    bool CanPress(std::string_view name) { return _tour.Look().AimAt(name).Obstacle.empty(); }

    // These answer whether there was something to press.
    bool Press(std::string_view name) { return PressFirst({&name, 1}); }
    bool PressFirst(std::span<const std::string_view> names);
    bool PressAny(std::string_view except = {});

    void TapAnywhere();
    void Do(std::initializer_list<std::string> step);  // of a tour
    size_t Choose(size_t count) { return _random() % count; }

private:
    void Tap(const std::string& name, Vector2 pixel);

    Tour& _tour;
    std::mt19937 _random;
};
