#include "Common/Menu/Widgets/Countdown.h"

#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Common/Toolkit/TimeUtility.h"
#include "Engine/Data/EnumTable.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/Time/IOnlineTime.h"

const NameTable& NamesOf(TimeFormat) { return EnumTable<TimeFormat>(); }

void Countdown::Created()
{
    if (!_label) _label = Owner().Get<Scrivo>();
    _language->Changed.Subscribe(Life(), [this](const LanguageChanged&) {
        if (_shown >= 0) Show(_shown);
    });
}

Task<> Countdown::Run(int64_t endUnixSeconds)
{
    const CancelSource run(_run.Begin(), Life());
    auto left = [&] { return std::max<int64_t>(0, endUnixSeconds - _onlineTime->UtcNowOffset()); };

    Show(left());
    do {
        co_await NextFrame(run.Token());
        if (left() != _shown) Show(left());
    } while (_shown > 0);
    _shown = -1;
}

void Countdown::Stop()
{
    _run.Cancel();
    _shown = -1;
}

void Countdown::Show(int64_t secondsLeft)
{
    _shown = std::max<int64_t>(0, secondsLeft);
    (_label ? *_label : Owner().Get<Scrivo>()).SetText(_language->Digits(TextOf(_shown)));
}

std::string Countdown::TextOf(int64_t seconds) const
{
    constexpr int64_t Day = 86400;
    const int64_t hour = seconds / 3600, minute = seconds / 60 % 60, second = seconds % 60;
    switch (Style)
    {
    case TimeFormat::Seconds: return _timeUtility->GetTimeString(seconds, true);
    case TimeFormat::Minutes: return _texts->GetText("MinuteCountTitle", int(seconds / 60));
    case TimeFormat::Clock:
        if (seconds < Day) return Format("{0:00}:{1:00}:{2:00}", hour, minute, second);
        break;
    case TimeFormat::ShortClock:
        if (seconds < Day) return Format("{0}:{1:00}:{2:00}", hour, minute, second);
        break;
    case TimeFormat::Hearts:
        if (seconds < 3600) return Format("{0}:{1:00}", minute, second);
        break;
    case TimeFormat::Words: break;
    }
    return _timeUtility->GetTimeString(seconds, false);
}

void Countdown::Fields(FieldList& f) { f.FIELDS(Style, _label); }
