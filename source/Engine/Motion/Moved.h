#pragma once
#include "Engine/Base/Colour.h"
#include "Engine/Base/Vector.h"
#include <memory>

class Picture;

// Base classes of interface components, through which motions change them without depending on Engine/Interface.

struct ISlides  // a rectangle: its place from its anchors
{
    virtual Vector2 SlidePlace() const = 0;
    virtual void SlideTo(Vector2 place) = 0;

protected:
    ~ISlides() = default;
};

struct IFades  // a group: its opacity, 0 to 1
{
    virtual float FadeLevel() const = 0;
    virtual void FadeTo(float level) = 0;

protected:
    ~IFades() = default;
};

struct IFills  // a filled image, 0 to 1
{
    virtual float FillLevel() const = 0;
    virtual void FillTo(float level) = 0;

protected:
    ~IFills() = default;
};

struct ICastsShadow  // the shadow of an image or a text
{
    virtual Colour& ShadowTint() = 0;
    virtual Vector2& ShadowDistance() = 0;

protected:
    ~ICastsShadow() = default;
};

struct IShowsPicture  // an image
{
    virtual std::shared_ptr<const Picture>& ShownPicture() = 0;

protected:
    ~IShowsPicture() = default;
};
