#pragma once
#include "Engine/Data/Fields.h"

// Which languages texts are written for. Authoring reads it; the game does not.
class ScrivoLocalizationSettings : public Object
{
public:
    bool OverrideLocalization() const { return _overrideLocalize; }
    const std::vector<std::string>& Locales() const { return _locales; }
    int GetLocalizeKeyIndex() { return _counter++; }  // for the next new text

    void Fields(FieldList& f)
    {
        f("_counter", _counter)("_overrideLocalize", _overrideLocalize)("_locales", _locales, Replace);
    }

private:
    int _counter = 0;
    bool _overrideLocalize = false;
    std::vector<std::string> _locales{"fa", "en"};
};
