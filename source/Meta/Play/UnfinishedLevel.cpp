#include "Meta/Play/UnfinishedLevel.h"

#include "Common/Dialogs/Toast.h"
#include "Common/Level/CurrentLevel.h"
#include "Common/Menu/PlayerLevels.h"
#include "Common/Scenes/LoadingPanel.h"
#include "Common/Scenes/MainMenuParent.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/FillIn.h"
#include "Framework/Utility/PlayerPrefsPro.h"

UnfinishedLevel::UnfinishedLevel(Topic<MenuOpened>& menuOpened, PlayerPrefsPro& preferences, const PlayerLevels& levels,
    const DynamicTexts& texts, const LoadingPanel& loading, const SceneRoots& roots, Toast& toast)
    : _levels(levels), _texts(texts), _loading(loading), _roots(roots), _toast(toast)
{
    menuOpened.Subscribe(Life(), [this, &preferences](const MenuOpened&) {
        if (!preferences.HasKey(CurrentLevel::HeartAtStakeKey)) return;
        preferences.DeleteKey(CurrentLevel::HeartAtStakeKey);
        TellLostHeart().Forget();
    });
}

// Over one of the dialogs that open by themselves it would hide a button.
Task<> UnfinishedLevel::TellLostHeart()
{
    constexpr double Rest = 1;  // seconds: one dialog may follow another
    const std::string text = FillIn(_texts.GetText("LevelLeftUnfinished"), _levels.NextTitle());
    const auto isBusy = [this] { return _loading.IsActive() || _roots.Menu->ShowsDialog(); };
    do {
        co_await WaitWhile(isBusy, Life());
        co_await Delay(Rest, Life());
    } while (isBusy());
    if (_roots.Menu->Pages().IsActive()) _toast.Show(text);  // else the player has gone on to a level
}
