#include "App/Gallery/Parts/Layout/UISafeArea.h"
#include "Engine/Data/EnumTable.h"
#include "Engine/Draw/Screen.h"

const NameTable& NamesOf(ActionType) { return EnumTable<ActionType>(); }

void UISafeArea::Created()
{
    if (!_rect) _rect = Owner().Get<Rectangle>();
    Apply();
    if (_safeAreaHeight == 0 && _recalculate) ApplyAgain().Forget();
}

void UISafeArea::Apply()
{
    float inset = std::max(0.0f, _screen->Size().Y - _screen->SafeArea().Max.Y + _areaOffset);
    if (_actionType == ActionType::MoveDown) _rect->SetAnchoredPosition(_rect->AnchoredPosition() - Vector2{0, inset});
    else _rect->SetOffsetMax(_rect->OffsetMax() - Vector2{0, inset});
    _safeAreaHeight = inset;
}

Task<> UISafeArea::ApplyAgain()
{
    co_await Frames(2, Life());
    Apply();
}
