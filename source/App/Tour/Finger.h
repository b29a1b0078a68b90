#pragma once
#include "App/Tour/Tour.h"
#include "Engine/Base/Vector2Int.h"

class GridView;

// Touches the game of a tour. Each call returns when the game has heard of it.
class Finger
{
public:
    explicit Finger(Tour& tour) : _tour(tour) {}

    // A name, "50%,80%" of the screen from its upper left corner, or "cell:3,4" of the board.
    Vector2 PixelOf(const std::string& place);
    Vector2 PixelOf(Vector2Int cell);
    static Vector2Int ReadCell(const std::string& text);  // "3,4"
    GridView& Board();                                    // waits until a level stands

    void Press(const std::string& name);  // waits until the control can be pressed and stands still
    void Tap(Vector2 pixel);
    void Drag(Vector2 from, Vector2 to, double seconds);

    void Down(Vector2 pixel);
    void MoveTo(Vector2 pixel, double seconds);
    void Up();

private:
    Tour& _tour;
};
