#include "MiniGames/Feeder/SwipeRecognizer.h"
#include "Engine/Data/Fields.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Interface/Pointer.h"
#include "MiniGames/Arcade/MiniGameScene.h"
#include <algorithm>
#include <cmath>
#include <numbers>

static SwipeDirection DirectionOfSwipe(Vector2 way)
{
    constexpr int Directions = 8;
    const double turns = std::atan2(way.Y, way.X) / (2 * std::numbers::pi);
    return SwipeDirection((std::lround(turns * Directions) + Directions) % Directions);
}

void SwipeRecognizer::Fields(FieldList& f) { f("MinimumLength", _minimumLength)("MaximumLength", _maximumLength); }

void SwipeRecognizer::Update()
{
    if (_pointer->WentDown()) _start = _pointer->Position();
    if (_frame->IsAsking()) _start.reset();
    if (!_start || _pointer->IsDown()) return;
    const Vector2 way = _pointer->Position() - *std::exchange(_start, std::nullopt);
    if (!_pointer->WentUp()) return;  // it was broken off

    // The longest swipe is that of a phone. In a window on a desk, a flick of the mouse easily goes further.
    constexpr float PhoneWidth = 6.5f;  // centimetres
    const float centimetre = _screen->PixelsPerCentimetre();
    const float longest = _maximumLength * std::max(centimetre, _screen->Size().X / PhoneWidth);
    if (way.Length() >= _minimumLength * centimetre && way.Length() <= longest) Swiped.Publish(DirectionOfSwipe(way));
}
