#include "Common/Tutorial/TutorialHighlight.h"
#include "Common/Controls/FadeAway.h"
#include "Common/Layout/ToScreen.h"
#include <algorithm>

void TutorialHighlight::Fields(FieldList& f)
{
    f.FIELDS(_frames);
    f("Skippable", _isSkippable)("HoleShape", _holeShape)("HoleMargin", _holeMargin);
}

void TutorialHighlight::Created() { Fade(Owner().Get<Group>(), 0, FadeAwayTime, {.From = true}); }

// ---- holes ----

// The part of its rectangle that an image covers when it keeps its proportions.
static Bounds PaintedPart(const Image& image)
{
    const Bounds inside = image.Owner().Get<Rectangle>().Inside();
    if (!image.KeepAspect || !image.Shown) return inside;
    const Vector2 size = image.Shown->Size;
    return Bounds::Around(inside.Centre(), size * std::min(inside.Size().X / size.X, inside.Size().Y / size.Y));
}

TutorialHighlight::Handle TutorialHighlight::UnmaskOn(Image& target, bool raycastTarget)
{
    return UnmaskOnOtherCanvas(target, 0, raycastTarget);
}

TutorialHighlight::Handle TutorialHighlight::UnmaskOnOtherCanvas(Image& target, float offset, bool raycastTarget)
{
    return Cut({target.Owner(), PaintedPart(target),
        {.Margin = {offset / 2, offset / 2},
            .Shape = target.Shown,
            .Mode = target.Mode == DrawMode::Simple ? DrawMode::Simple : DrawMode::Sliced,
            .BorderScale = target.BorderScale,
            .Fill = target.ShownFill(),
            .LetsThrough = !raycastTarget}});
}

TutorialHighlight::Handle TutorialHighlight::UnmaskOn(Rectangle& target, bool raycastTarget)
{
    return UnmaskAround(target, target.Inside(), raycastTarget);
}

TutorialHighlight::Handle TutorialHighlight::UnmaskAround(Rectangle& target, const Bounds& inside, bool raycastTarget)
{
    return Cut({target.Owner(), inside,
        {.Margin = {_holeMargin, _holeMargin}, .Shape = _holeShape, .LetsThrough = !raycastTarget}});
}

TutorialHighlight::Handle TutorialHighlight::UnmaskFramed(Rectangle& target, bool raycastTarget)
{
    constexpr float FrameWidth = 14;
    return Cut({target.Owner(), target.Inside(), {.LetsThrough = !raycastTarget}, FrameWidth});
}

TutorialHighlight::Handle TutorialHighlight::UnmaskOn(Sprite& target, float offset, bool raycastTarget)
{
    constexpr float Cell = 0.94f;  // of its tile, which overlaps the next ones
    const Bounds tile = target.LocalExtent();
    return Cut({target.Owner(), Bounds::Around(tile.Centre(), tile.Size() * Cell), {.LetsThrough = !raycastTarget},
        offset / 2});
}

TutorialHighlight::Handle TutorialHighlight::Cut(Hole hole)
{
    hole.Number = ++_lastNumber;
    _holes.push_back(std::move(hole));
    PlaceHoles();
    return {*this, _lastNumber};
}

void TutorialHighlight::PlaceHoles()
{
    auto& overlay = Owner().Get<Overlay>();
    overlay.Holes.clear();
    _frames->Frames.clear();
    for (Hole& hole : _holes)
    {
        if (hole.Target)
        {
            const Bounds pixels = ToScreen(*hole.Target, hole.Inside);
            hole.Look.At = {ToInside(Owner(), pixels.Min), ToInside(Owner(), pixels.Max)};
            if (hole.Look.Fill != FillMode::None) hole.Look.Filled = hole.Target->Get<Image>().Filled;
        }
        overlay.Holes.push_back(hole.Look);
        if (hole.FrameWidth > 0) _frames->Frames.push_back({hole.Look.At, hole.FrameWidth});
    }
}

void TutorialHighlight::DisposeAllHandles()
{
    _holes.clear();
    PlaceHoles();
}

void TutorialHighlight::Handle::StopFollowing() const
{
    if (!_of) return;
    if (auto hole = std::ranges::find(_of->_holes, _number, &Hole::Number); hole != _of->_holes.end())
        hole->Target = {};
}

void TutorialHighlight::Handle::Dispose() const
{
    if (!_of) return;
    std::erase_if(_of->_holes, [this](const Hole& hole) { return hole.Number == _number; });
    _of->PlaceHoles();
}

// ---- where it is drawn ----

void TutorialHighlight::SetCanvasSetting(const Canvas& canvas)
{
    Owner().Get<Canvas>().Through = canvas.Through;
    SetRenderOrder("Sky", 1100);
}

void TutorialHighlight::SetWorldCamera(Camera& camera)
{
    auto& canvas = Owner().Get<Canvas>();
    canvas.Through = camera;
    canvas.Fit();
}

void TutorialHighlight::SetRenderOrder(const std::string& layer, int order)
{
    auto& canvas = Owner().Get<Canvas>();
    canvas.OwnOrder = true;
    canvas.Layer = layer;
    canvas.Order = order;
    canvas.Fit();
}

// ---- its end ----

bool TutorialHighlight::IsOpen(SceneTree& tree)
{
    return std::ranges::any_of(tree.Root().AllInChildren<TutorialHighlight>(), &Component::IsActive);
}

void TutorialHighlight::Update()
{
    if (_isSkippable && _pointer->BackPressed()) Dispose();
}

void TutorialHighlight::PointerClick(PointerEvent&)
{
    if (_isSkippable) Dispose();
}

void TutorialHighlight::Dispose()
{
    if (std::exchange(_isDisposed, true) || !Exists()) return;
    OnDisposed.Publish();
    if (Exists()) FadeAway(Owner());
}
