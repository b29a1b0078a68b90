#include "Meta/Boot/PreLoad.h"

#include "Common/Scenes/SceneLoader.h"
#include "Engine/Base/Clock.h"
#include "Framework/Utility/PlayerPrefsPro.h"

std::string PreLoad::LoadLocale(PlayerPrefsPro& preferences, const Clock& clock)
{
    constexpr const char* Key = "selected-locale";
    std::string chosen = preferences.GetString(Key);
    if (chosen == "fa" || chosen == "en") return chosen;
    chosen = IsUserInIran(clock) ? "fa" : "en";
    preferences.SetString(Key, chosen);
    return chosen;
}

bool PreLoad::IsUserInIran(const Clock& clock)
{
    using namespace std::chrono_literals;
    return clock.BaseOffset() == 3h + 30min;
}

void PreLoad::LoadNextScene(Scope& project) { project.Get<SceneLoader>().Load("Loading", SceneLoader::Mode::Single); }
