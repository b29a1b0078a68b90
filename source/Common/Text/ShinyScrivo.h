#pragma once
#include "Common/Text/Scrivo.h"
#include "Framework/Time/IOnlineTime.h"

// A player's name, plain or shining.
class ShinyScrivo : public Component
{
public:
    void Init(IOnlineTime& onlineTime) { _onlineTime = &onlineTime; }
    const std::string& Text() const { return _text; }
    IOnlineTime& OnlineTime() const { return *_onlineTime; }

    void SetText(const std::string& text, bool isShiny);
    void SetText(const std::string& text, bool hasShinyStyle, int styleExpireTs);       // until that hour since 1970 is over

    void Fields(FieldList& f) override;

private:
    Ref<Scrivo> _txtNormal, _txtShiny;
    std::string _text;
    bool _isShiny = false;
    IOnlineTime* _onlineTime = nullptr;
};
