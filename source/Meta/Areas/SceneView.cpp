#include "Meta/Areas/SceneView.h"

#include "Engine/Interface/Rectangle.h"

#include <algorithm>

// The height in a scene that the middle of a 16:9 screen shows.
constexpr float SceneMiddle = 960;

void SceneView::Started()
{
    if (!_shown) Show(_scene);
}

void SceneView::Show(const AddressableLoader& scene)
{
    if (_shown && scene.Path() == _scene.Path()) return;

    SceneObject* next = scene.IsValid() ? scene.InstantiateAsset(Owner().In(), Owner()) : nullptr;
    if (_shown) _shown->DestroyNow();
    _shown = next;
    _scene = scene;
    if (!next) return;

    next->SetIndex(0);
    _fittedTo = {};
    Fit();
}

void SceneView::Fit()
{
    const Vector2 window = Owner().Get<Rectangle>().Size();
    if (!_shown || std::exchange(_fittedTo, window) == window) return;

    auto& scene = _shown->Get<Rectangle>();
    const float scale = std::max({1.0f, window.X / scene.Size().X, window.Y / scene.Size().Y});
    const SceneObject* focus = _showsFocus ? _shown->Child("Focus") : nullptr;
    const float middle = focus ? focus->LocalPosition().Y : SceneMiddle;
    const float hiddenBelow = std::max(0.0f, std::min(middle * scale - window.Y / 2, scene.Size().Y * scale - window.Y));
    _shown->SetLocalScale(scale);
    scene.SetAnchoredPosition({0, -hiddenBelow});
}

void SceneView::Enter(DrawState& state, const Placement& place) const
{
    state.Clip = state.Clip.Common(place.Around(Owner().Get<Rectangle>().Inside()));
}

void SceneView::Fields(FieldList& f) { f("Scene", _scene)("ShowsFocus", _showsFocus); }
