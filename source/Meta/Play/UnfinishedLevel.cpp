#include "Meta/Play/UnfinishedLevel.h"

#include "Common/Dialogs/Toast.h"
#include "Common/Level/CurrentLevel.h"
#include "Common/Menu/PlayerLevels.h"
#include "Common/Scenes/LoadingPanel.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/FillIn.h"
#include "Framework/Utility/PlayerPrefsPro.h"

UnfinishedLevel::UnfinishedLevel(Topic<MenuOpened>& menuOpened, PlayerPrefsPro& preferences, const PlayerLevels& levels,
    const DynamicTexts& texts, const LoadingPanel& loading, Toast& toast)
    : _levels(levels), _texts(texts), _loading(loading), _toast(toast)
{
    menuOpened.Subscribe(Life(), [this, &preferences](const MenuOpened&) {
        if (!preferences.HasKey(CurrentLevel::HeartAtStakeKey)) return;
        preferences.DeleteKey(CurrentLevel::HeartAtStakeKey);
        TellLostHeart().Forget();
    });
}

Task<> UnfinishedLevel::TellLostHeart()
{
    co_await WaitWhile([this] { return _loading.IsActive(); }, Life());
    co_await Delay(0.5, Life());  // once the page has come in
    _toast.Show(FillIn(_texts.GetText("LevelLeftUnfinished", ""), _levels.NextTitle()));
}
