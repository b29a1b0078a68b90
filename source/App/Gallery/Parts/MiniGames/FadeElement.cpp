#include "App/Gallery/Parts/MiniGames/FadeElement.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Slider.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Tasks/Waits.h"

void FadeElement::Fields(FieldList& f) { f("bar_Progress", _bar)("txt_Percentage", _txtPercentage); }

Task<> FadeElement::AnimateLoadingBar()
{
    constexpr double PauseSeconds = 2, FillSeconds = 5;
    constexpr float FirstPercent = 5;
    co_await Delay(PauseSeconds, Life());
    Animate(
        *this, _bar->Value(), _bar->Most, FillSeconds, [this](float value) { _bar->Set(value); }, {.Curve = Linear});
    Animate(*this, FirstPercent, 100, FillSeconds,
        [this](float percent) { _txtPercentage->SetText(Format("{0}%", int(percent))); }, {.Curve = Linear});
}
