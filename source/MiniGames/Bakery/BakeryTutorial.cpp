#include "MiniGames/Bakery/BakeryTutorial.h"
#include "Common/Controls/PopUp.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"

Task<> BakeryTutorial::Show(Step step, Vector3 at, std::optional<Vector3> to)
{
    constexpr const char* Keys[] = {"Bakery_Knead", "Bakery_Bake", "Bakery_TakeOut", "Bakery_Serve"};
    _step = step;
    _text->SetText(_texts->GetText(Keys[size_t(step)]));
    RemoveHand();
    _hand = co_await _hands->Create();
    _hand->PlaceAt(at);
    if (to) _hand->ShowDragAnim(*to);
    else _hand->ShowTapAnim();
}

void BakeryTutorial::ShowWaiting()
{
    RemoveHand();
    _text->SetText(_texts->GetText("Bakery_Wait"));
}

void BakeryTutorial::End()
{
    _step = Step::Over;
    RemoveHand();
    ClosePopUp(Owner());
}

void BakeryTutorial::RemoveHand()
{
    if (_hand) std::exchange(_hand, {})->Dispose();
}
