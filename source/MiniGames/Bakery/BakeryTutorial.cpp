#include "MiniGames/Bakery/BakeryTutorial.h"
#include "Common/Controls/PopUp.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Image.h"
#include "MiniGames/Bakery/Oven.h"

Task<> BakeryTutorial::Show(Step step, Vector3 at, std::optional<Vector3> to)
{
    constexpr const char* Keys[] = {"Bakery_Knead", "Bakery_Bake", "Bakery_TakeOut", "Bakery_Serve"};
    _step = step;
    _text->SetText(_texts->GetText(Keys[size_t(step)]));
    RemovePointers();
    _hand = co_await _hands->Create();
    _hand->PlaceAt(at);
    if (to) _hand->ShowDragAnim(*to);
    else _hand->ShowTapAnim();
}

Task<> BakeryTutorial::ShowWaiting(const Oven& oven)
{
    _text->SetText(_texts->GetText("Bakery_Wait"));
    RemovePointers();
    _highlight = co_await _highlights->Create();
    _highlight->SetSkippable(true);
    _highlight->UnmaskOn(Owner().Get<Image>(), false);  // no wider: the oven begins right below it
    _highlight->UnmaskOn(oven.Owner().Get<Rectangle>());
    _highlight->UnmaskOn(oven.Timer(), false);  // lights up as the time passes
}

void BakeryTutorial::End()
{
    _step = Step::Over;
    RemovePointers();
    ClosePopUp(Owner());
}

void BakeryTutorial::RemovePointers()
{
    if (_hand) std::exchange(_hand, {})->Dispose();
    if (_highlight) std::exchange(_highlight, {})->Dispose();
}
