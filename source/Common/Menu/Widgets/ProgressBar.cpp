#include "Common/Menu/Widgets/ProgressBar.h"

#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Slider.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Scene/Scene.h"

void ProgressBar::Set(int done, int total)
{
    _counting.Kill();
    _total = total;
    Show(float(done));
}

Task<> ProgressBar::CountTo(int done, int total, double seconds)
{
    if (total != _total || float(done) <= _done)
    {
        Set(done, total);
        co_return;
    }
    _counting.Kill();
    _counting = Animate(*this, _done, float(done), seconds, [this](float shown) { Show(shown); });
    co_await _counting.Done(Life());
}

void ProgressBar::SetText(const std::string& text)
{
    if (_label) _label->SetText(text);
}

void ProgressBar::Show(float done)
{
    _done = done;
    const float share = _total > 0 ? std::clamp(done / float(_total), 0.0f, 1.0f) : 0;
    Owner().Get<Slider>().Set(share > 0 ? std::lerp(_leastFill, _mostFill, share) : 0);
    SetText(Format("{0}/{1}", int(std::ceil(done)), _total));
}

void ProgressBar::Fields(FieldList& f) { f.FIELDS(_label, _leastFill, _mostFill); }
