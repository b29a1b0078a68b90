#include "Gameplay/Launches/BoardDimmer.h"
#include "Engine/Data/Assets.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Scene/Template.h"

Ref<BoardDimmer> BoardDimmer::Dim(const AssetRef<Template>& looks, SceneObject& board)
{
    if (!looks) return {};
    for (BoardDimmer* night : board.AllInChildren<BoardDimmer>())
    {
        if (night->_holders > 0)
        {
            ++night->_holders;
            return night;
        }
        night->PutPiecesBack();  // or a new one would take their present layer for their own
    }
    BoardDimmer& dimmer = looks->Copy(board.In(), board).Get<BoardDimmer>();
    Fade(dimmer, 0, dimmer._fadeTime, {.From = true});
    return dimmer;
}

void BoardDimmer::Open(Vector3 from)
{
    constexpr float Everything = 16;  // units
    if (std::exchange(_holders, 0) == 0) return;
    Owner().SetPosition(from);
    Animate(*this, 0, Everything, _openTime, [this](float radius) { _radius = radius; }, {.Curve = InQuad});
    Owner().Destroy(_openTime);
}

void BoardDimmer::End()
{
    if (_holders == 0 || --_holders > 0) return;
    Fade(*this, 0, _fadeTime);
    Owner().Destroy(_fadeTime);
}

void BoardDimmer::Light(const PieceViewHandle& piece)
{
    if (!piece || std::ranges::find(_lit, piece) != _lit.end()) return;
    piece->SetLayerAndOrder("Effects", 0);
    _lit.push_back(piece);
}

void BoardDimmer::PutPiecesBack()
{
    for (const PieceViewHandle& piece : std::exchange(_lit, {}))
        if (piece) piece->RevertLayerAndOrder();
}

void BoardDimmer::Draw(Brush& brush)
{
    const Bounds all = LocalExtent(), hole = Bounds::Around({}, {2 * _radius, 2 * _radius});
    if (_radius <= 0 || !_hole) return brush.Rectangle(all, White);
    brush.Rectangle({all.Min, {all.Max.X, hole.Min.Y}}, White);
    brush.Rectangle({{all.Min.X, hole.Max.Y}, all.Max}, White);
    brush.Rectangle({{all.Min.X, hole.Min.Y}, {hole.Min.X, hole.Max.Y}}, White);
    brush.Rectangle({{hole.Max.X, hole.Min.Y}, {all.Max.X, hole.Max.Y}}, White);
    brush.Show(*_hole, hole, {.Inverted = true});
}

void BoardDimmer::Fields(FieldList& f)
{
    Renderer::Fields(f);
    f.FIELDS(_hole, _openTime, _fadeTime);
}
