#include "Common/Ads/AdvertSheet.h"
#include "Common/Text/DynamicTexts.h"
#include <cmath>

Task<bool> AdvertSheet::Watch()
{
    const Task<> closed = WaitUntilCloseClicked();
    const double end = Owner().Loop().RealTime() + _length;
    for (double left = _length; left > 0; left = end - Owner().Loop().RealTime())
    {
        _progress->Set(float(1 - left / _length));
        _timeLeft->SetText(_texts->GetText("AdvertSecondsLeft", int(std::ceil(left))));
        co_await NextFrame();
        if (!closed.IsPending()) co_return false;
    }
    CloseAnimated();
    co_return true;
}

void AdvertSheet::Fields(FieldList& f) { f.FIELDS(_progress, _timeLeft, _length); }
