#include "Common/Controls/BackButton.h"
#include "Common/Layout/ToScreen.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Pointer.h"
#include "Engine/Scene/SceneTree.h"
#include "Engine/Services/Scope.h"

void BackButton::Update() { _isDue = _pointer->BackPressed() && IsTopmost(); }

// Every back button has looked before one clicks, or a dialog that goes at once would pass the key to the one below.
// A pop-up leaves its dialog's close button uncovered: it comes later in the tree, and alone is clicked.
void BackButton::LateUpdate()
{
    if (!std::exchange(_isDue, false)) return;
    const auto all = Owner().In().Get<SceneTree>().Root().AllInChildren<BackButton>();
    if (std::ranges::none_of(all, &BackButton::_isDue)) Owner().Get<Button>().Submit();
}

bool BackButton::HasWork(const SceneObject& in)
{
    return std::ranges::any_of(in.AllInChildren<BackButton>(), &BackButton::IsTopmost);
}

bool BackButton::IsTopmost() const
{
    const auto hits = _pointer->HitAll(ToScreen(Owner(), Owner().Get<Rectangle>().Inside()).Centre());
    const SceneObject* target = _target ? _target.Get() : &Owner();
    for (const SceneObject* hit = hits.empty() ? nullptr : hits.front(); hit; hit = hit->Parent())
        if (hit == target) return true;
    return false;
}

void BackButton::Fields(FieldList& f) { f.FIELDS(_target); }
