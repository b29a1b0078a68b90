#include "Meta/Boot/PreLoad.h"

#include "Common/Menu/SettingKeys.h"
#include "Common/Scenes/SceneLoader.h"
#include "Engine/Base/Clock.h"
#include "Framework/Utility/PlayerPrefsPro.h"

std::string PreLoad::LoadLocale(PlayerPrefsPro& preferences, const Clock& clock)
{
    std::string chosen = preferences.GetString(SettingKey::Locale);
    if (chosen == "fa" || chosen == "en") return chosen;
    chosen = IsUserInIran(clock) ? "fa" : "en";
    preferences.SetString(SettingKey::Locale, chosen);
    return chosen;
}

bool PreLoad::IsUserInIran(const Clock& clock)
{
    using namespace std::chrono_literals;
    return clock.BaseOffset() == 3h + 30min;
}

void PreLoad::LoadNextScene(Scope& project) { project.Get<SceneLoader>().Load("Loading", SceneLoader::Mode::Single); }
