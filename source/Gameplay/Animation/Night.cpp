/*
 * Darkens the board while at least one holder needs it. Fall either joins the night already there
 * or copies a new one from the template; End gives up one hold and fades the night out with the
 * last; Open drops all holds at once and lets a growing hole reveal the board. Both endings
 * destroy the object when their animation time is over.
 */
#include "Gameplay/Animation/Night.h"
#include "Engine/Data/Assets.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Scene/Template.h"

Ref<Night> Night::Fall(const std::shared_ptr<const Template>& looks, SceneObject& board)
{
    if (!looks) return {};
    // A night without holders is already on its way out, so it is not joined and a new one is
    // made.
    if (auto* fallen = board.FindInChildren<Night>(); fallen && fallen->_holders > 0)
    {
        ++fallen->_holders;
        return fallen;
    }
    Night& night = looks->Copy(board.In(), board).Get<Night>();
    Fade(night, 0, night._fadeTime, {.From = true});
    return night;
}

void Night::Open(Vector3 from)
{
    constexpr float Everything = 16;  // units
    // Setting the holders to zero turns later End calls into no-ops and lets a second Open return
    // at once.
    if (std::exchange(_holders, 0) == 0) return;
    // The hole is drawn around the local origin, so the object itself moves to where the opening
    // starts.
    Owner().SetPosition(from);
    Animate(*this, 0, Everything, _openTime, [this](float radius) { _radius = radius; }, {.Curve = InQuad});
    Owner().Destroy(_openTime);
}

void Night::End()
{
    if (_holders == 0 || --_holders > 0) return;
    Fade(*this, 0, _fadeTime);
    Owner().Destroy(_fadeTime);
}

void Night::Draw(Brush& brush)
{
    // A radius of 3 gives a square hole 6 units wide.
    const Bounds all = LocalExtent(), hole = Bounds::Around({}, {2 * _radius, 2 * _radius});
    if (_radius <= 0 || !_hole) return brush.Rectangle(all, White);
    // Four rectangles cover all but that square: two across the full width, then one on each side
    // between them. The inverted picture fills the square itself.
    brush.Rectangle({all.Min, {all.Max.X, hole.Min.Y}}, White);
    brush.Rectangle({{all.Min.X, hole.Max.Y}, all.Max}, White);
    brush.Rectangle({{all.Min.X, hole.Min.Y}, {hole.Min.X, hole.Max.Y}}, White);
    brush.Rectangle({{hole.Max.X, hole.Min.Y}, {all.Max.X, hole.Max.Y}}, White);
    brush.Show(*_hole, hole, {.Inverted = true});
}

void Night::Fields(FieldList& f)
{
    Renderer::Fields(f);
    f("_hole", _hole)("_openTime", _openTime)("_fadeTime", _fadeTime);
}
