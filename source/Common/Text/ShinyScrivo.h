#pragma once
#include "Common/Text/Scrivo.h"
#include "Framework/Time/IOnlineTime.h"
#include "Framework/Users/AvatarData.h"

// A player's name, plain or shining.
class ShinyScrivo : public Component
{
public:
    const std::string& Text() const { return _text; }
    IOnlineTime& OnlineTime() const { return *_onlineTime; }

    void SetText(const std::string& text, bool isShiny);

    void Fields(FieldList& f) override;

private:
    Ref<Scrivo> _txtNormal, _txtShiny;
    Service<IOnlineTime> _onlineTime;
    std::string _text;
    bool _isShiny = false;
};

// Shines while the player's style lasts.
struct ShinyScrivoExtension
{
    static void SetText(ShinyScrivo& label, const std::string& text, const AvatarData& avatar);
};
