#include "Common/Look/Panorama.h"
#include "Engine/Interface/Image.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/Scene/SceneTree.h"
#include "Engine/Services/Scope.h"
#include <algorithm>
#include <cmath>

static constexpr float Overlap = 4;  // units: the rim of a picture is soft, and would show as a seam

void Panorama::LateUpdate()
{
    auto& strip = Owner().Get<Rectangle>();
    const float room = strip.Parent()->Size().X + Overlap;
    if (_stretches)
    {
        if (_leastWidth == 0) _leastWidth = strip.Size().X;
        // In its own width it is drawn sharpest.
        const float width = room > _leastWidth + Overlap ? room : _leastWidth;
        if (width != strip.Size().X) strip.SetWidth(width);
    }
    Repeat(room);
}

void Panorama::Repeat(float room)
{
    const float width = Owner().Get<Rectangle>().Size().X;
    if (width <= 0) return;
    const size_t needed = 2 * size_t(std::ceil(std::max(0.0f, room - width) / 2 / (width * _repeats - Overlap)));
    while (_copies.size() < needed) AddCopy();

    const auto& painted = Owner().Get<Image>();
    for (size_t i = 0; i < _copies.size(); ++i)
    {
        _copies[i]->Owner().SetActive(i < needed);
        _copies[i]->Shown = painted.Shown;
        _copies[i]->Tint = painted.Tint;
    }
}

void Panorama::AddCopy()
{
    const int distance = int(_copies.size() / 2) + 1;
    const bool isRight = _copies.size() % 2 == 1, isFlipped = distance % 2 == 1;
    const float inner = float(distance - 1) * _repeats, outer = float(distance) * _repeats;

    SceneObject& copy = Owner().In().Get<SceneTree>().Make(Owner().In(), Owner(), "Copy");
    copy.SetIndex(0);
    auto& place = copy.Add<Rectangle>();
    place.SetAnchors({isRight ? 1 + inner : -outer, 0}, {isRight ? 1 + outer : -inner, 1});
    place.SetSizeDelta({});
    place.SetPivot({isRight == isFlipped ? 0.0f : 1.0f, Owner().Get<Rectangle>().Pivot().Y});  // the side that is kept
    place.SetAnchoredPosition({(isRight ? -1.0f : 1.0f) * float(distance) * Overlap, 0});

    auto& image = copy.Add<Image>();
    image.TakesPointer = false;
    image.FlipX = isFlipped;
    image.Covers = Owner().Get<Image>().Covers;
    _copies.emplace_back(image);
}
