#include "Meta/Home/PlayButtonTap.h"

#include "Common/Analytics/AnalyticsManager.h"
#include "Common/Level/LevelsData.h"
#include "Common/Menu/DialogFlows.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Meta/Account/Update/VersionController.h"
#include "Meta/Home/HomePage.h"
#include "Meta/Tournament/Parts/TournamentMarks.h"

void PlayButtonTap::Created()
{
    OnPress(*_btnPlay, [this] { return OnPlayClicked(); });
    OnPress(*_btnStage, [this] {
        return Owner().Get<HomePage>().OffersMiniGame() ? OpenUntilGone(*_miniGameDialog) : OnPlayClicked();
    });
}

// Past the last level, play goes on in the royal league, unless that opens at a level which this build lacks.
Task<> PlayButtonTap::OnPlayClicked()
{
    const int level = (*_wallet)[BankId::Level];
    const bool mayPlay =
        level < _levelsData->LevelCount() || _preferences->GetInt(DeviceMark::LeagueUnlockLevel) <= level;
    return mayPlay ? OpenPlayDialog() : TellOfMissingLevels();
}

Task<> PlayButtonTap::TellOfMissingLevels()
{
    if (_preferences->GetInt(DeviceMark::LeagueMaxLevel) > _levelsData->LevelCount())
        Need(Owner().FindInParents<VersionController>(), "the menu's version check").show();
    else co_await _waitForUpdateDialog->Create();
}

Task<> PlayButtonTap::OpenPlayDialog()
{
    _needWallet->Publish();
    if ((*_wallet)[BankId::Level] == 1) _analytics->SendPlayLevel2();
    co_await OpenUntilGone(*_playDoor);
}
