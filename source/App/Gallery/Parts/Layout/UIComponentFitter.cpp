#include "App/Gallery/Parts/Layout/UIComponentFitter.h"
#include "Engine/Interface/Canvas.h"

void UIComponentFitter::Started()
{
    if (!_trans) _trans = Owner().Find<Rectangle>();
    if (!_canvasRect)
        if (auto* canvas = Owner().FindInParents<Canvas>()) _canvasRect = canvas->Owner().Find<Rectangle>();
    FitUI();
    if (_recalculate) FitAgain().Forget();
}

Task<> UIComponentFitter::FitAgain()
{
    co_await Frames(2, Life());
    FitUI();
}

void UIComponentFitter::FitUI()
{
    if (!_trans || !_canvasRect) return;
    Vector2 around = _canvasRect->Size() + Vector2{float(_rectOffset.X), float(_rectOffset.Y)};
    float share = std::max(around.X / _orgSize.X, around.Y / _orgSize.Y);
    _trans->SetSizeDelta(_orgSize * share);
}

void UIComponentFitter::Fields(FieldList& f)
{
    f.FIELDS(_recalculate);
    f("trans", _trans)("CanvasRect", _canvasRect)("RectOffset", _rectOffset)("orgSize", _orgSize);
}
