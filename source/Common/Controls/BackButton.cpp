#include "Common/Controls/BackButton.h"
#include "Common/Layout/ToScreen.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Pointer.h"

void BackButton::Update() { _isDue = _pointer->BackPressed() && IsTopmost(); }

// Every back button has looked before one clicks, or a dialog that goes at once would pass the key to the one below.
void BackButton::LateUpdate()
{
    if (std::exchange(_isDue, false)) Owner().Get<Button>().Submit();
}

bool BackButton::IsTopmost() const
{
    const auto hits = _pointer->HitAll(ToScreen(Owner(), Owner().Get<Rectangle>().Inside()).Centre());
    const SceneObject* target = _target ? _target.Get() : &Owner();
    for (const SceneObject* hit = hits.empty() ? nullptr : hits.front(); hit; hit = hit->Parent())
        if (hit == target) return true;
    return false;
}

void BackButton::Fields(FieldList& f) { f("_target", _target); }
