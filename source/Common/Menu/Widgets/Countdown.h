#pragma once
#include "Common/Menu/Latest.h"
#include "Engine/Base/Ref.h"
#include "Engine/Data/Names.h"
#include "Engine/Scene/Component.h"
#include "Engine/Tasks/Task.h"

class DynamicTexts;
class Language;
class Scrivo;
class TimeUtility;
struct IOnlineTime;

enum class TimeFormat : uint8_t {
    Seconds,     // 59:59, 01:02:03, 2 d 4 h
    Words,       // 1 h 2 min, 2 d 4 h
    Minutes,     // 62 min
    Clock,       // 01:02:03, and words from a day on
    ShortClock,  // 1:02:03, the same
    Hearts,      // 9:59, and words from an hour on
};
const NameTable& NamesOf(TimeFormat);

// Shows the time left, by the server's clock, on a label.
class Countdown : public Component
{
public:
    TimeFormat Style = TimeFormat::Seconds;

    // Ends at zero, a frame later at the earliest. Another run, Stop and the end of the label cancel it, so what
    // follows the co_await happens only when this time has run out.
    Task<> Run(int64_t endUnixSeconds);
    void Stop();
    void Show(int64_t secondsLeft);  // once, without counting

    void Created() override;
    void Fields(FieldList& f) override;

private:
    std::string TextOf(int64_t seconds) const;

    Ref<Scrivo> _label;  // none: the one on its own object
    Service<IOnlineTime> _onlineTime;
    Service<TimeUtility> _timeUtility;
    Service<DynamicTexts> _texts;
    Service<Language> _language;
    Latest _run;
    int64_t _shown = -1;  // none: the label may show something else
};
