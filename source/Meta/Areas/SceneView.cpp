#include "Meta/Areas/SceneView.h"

#include "Engine/Draw/Screen.h"
#include "Engine/Interface/Rectangle.h"

#include <algorithm>

constexpr Vector2 SmallestCanvas{1080, 1920};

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
    const Vector2 middle = focus ? Vector2(focus->LocalPosition()) : Vector2{0, SmallestCanvas.Y / 2};
    const float hiddenBelow =
        std::max(0.0f, std::min(middle.Y * scale - window.Y / 2, scene.Size().Y * scale - window.Y));
    const float hiddenBeside = std::max(0.0f, (SmallestCanvas.X * scale - window.X) / 2);
    _shown->SetLocalScale(scale);
    scene.SetAnchoredPosition({-std::clamp(middle.X * scale, -hiddenBeside, hiddenBeside), -hiddenBelow});
    if (IsActive()) PreparePictures();
}

// The pictures are made beside the frames, so that a view that slides into sight finds them ready.
void SceneView::PreparePictures() const
{
    const float pixelsPerUnit = std::min(_screen->Size().X / SmallestCanvas.X, _screen->Size().Y / SmallestCanvas.Y);
    const float opened = pixelsPerUnit * Owner().LocalScale().X;  // however far the dialog around it has grown
    const float scale = opened / std::max(Owner().WorldScale().X, 1e-4f);
    for (const SceneObject* layer : _shown->Children())
        if (layer->IsActiveSelf()) _screen->Expect(*layer, {{scale, 0}, {0, scale}, {}});
}

void SceneView::Enter(DrawState& state, const Placement& place) const
{
    state.Clip = state.Clip.Common(place.Around(Owner().Get<Rectangle>().Inside()));
    if (state.Clip.IsEmpty()) state.Opacity = 0;  // on another page or scrolled away: nothing is drawn
}

void SceneView::Fields(FieldList& f) { f("Scene", _scene)("ShowsFocus", _showsFocus); }
