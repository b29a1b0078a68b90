#pragma once
#include "Engine/Draw/Camera.h"
#include "Engine/Draw/Painter.h"
#include "Engine/Draw/Renderer.h"

// What is drawn and where: a service of the project's scope. Places are pixels from the lower left.
class Screen : public Object
{
public:
    Vector2 Size() const;
    void SetSize(Vector2 pixels);
    Bounds SafeArea() const;                                    // free of notches and rounded corners
    float PixelsPerCentimetre() const;

    Camera* Main() const;                                       // the first active one that draws to the screen
    void Wave(Vector2 pixel);                                   // a ripple runs over the screen from here
    PictureRef Capture();                                       // the screen as it was last drawn
    PictureRef Decode(std::span<const std::byte> bytes);        // none when it is no picture

    // One thing that is seen, in drawing order: the last covers the others.
    struct Item
    {
        Renderer* Of;
        Placement Place;                                        // local places to pixels
        float Opacity;
        Bounds Clip;                                            // in pixels
    };
    const std::vector<Item>& Arrange();                         // as things stand now
};
