#pragma once
#include "App/Tour/Tour.h"
#include <random>
#include <vector>

// What a career or a monkey does to whatever screen it meets. Unlike a tour it cannot know what comes, so it asks
// first.
class CareerHand
{
public:
    // A career that goes on after a kill must not repeat the choices of its first start.
    CareerHand(Tour& tour, int seed, int earlierStarts) : _tour(tour), _random(unsigned(seed + earlierStarts * 1000)) {}

    bool Sees(std::string_view name) { return !_tour.Look().Find(name).empty(); }
    bool CanPress(std::string_view name) { return _tour.Look().AimAt(name).Obstacle.empty(); }
    bool IsAtHome();  // and the menu has nothing more to show
    bool IsBoardWaiting();
    std::vector<std::string> SeenScreens();  // the dialogs and pages

    // These answer whether there was something to press.
    bool Press(std::string_view name) { return PressFirst({&name, 1}); }
    bool PressFirst(std::span<const std::string_view> names);
    bool PressAny(std::string_view except = {});
    bool Follow(std::span<const std::string_view> names);          // one after the other, each with a moment to appear
    bool Fill(const std::string& field, const std::string& text);  // and confirms it
    bool MergeTwins();

    void TapAnywhere();
    void Do(std::initializer_list<std::string> step);  // of a tour
    void Wait(double seconds) { _tour.Pass(seconds); }

    size_t Choose(size_t count) { return _random() % count; }
    bool OneIn(size_t count) { return Choose(count) == 0; }
    template <class T, size_t Count> const T& OneOf(const T (&choices)[Count]) { return choices[Choose(Count)]; }

private:
    void Tap(const std::string& name, Vector2 pixel);

    Tour& _tour;
    std::mt19937 _random;
};
