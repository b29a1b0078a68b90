#pragma once
#include <string>

class Clock;
class PlayerPrefsPro;
class Scope;

// What happens before anything is shown.
struct PreLoad
{
    // The player's choice; at the first start Persian where the clocks show the time of Iran, else English.
    static std::string LoadLocale(PlayerPrefsPro& preferences, const Clock& clock);
    static bool IsUserInIran(const Clock& clock);

    static void LoadNextScene(Scope& project);
};
