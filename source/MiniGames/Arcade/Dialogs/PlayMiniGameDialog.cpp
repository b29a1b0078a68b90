#include "MiniGames/Arcade/Dialogs/PlayMiniGameDialog.h"
#include "Common/Dialogs/Toast.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/EpisodeMiniGame.h"
#include "Common/Progress/Area.h"
#include "Common/Progress/AreasCollection.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Base/Need.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Storage/MergeGridData.h"
#include "Framework/Sync/IStorageApi.h"
#include "MiniGames/Arcade/Dialogs/Thumbnail.h"
#include "MiniGames/Arcade/MiniGameVisit.h"

void PlayMiniGameDialog::Created()
{
    AnimatedDialog::Created();
    const Area* episode = _areas->Item(_params.EpisodeId);
    if (!episode) throw Refused("there is no episode " + _params.EpisodeId);
    const MiniGameNames game = episode->MiniGameDef.GameType;
    _game = _catalogue->MiniGamesData.Or(game, nullptr);
    if (!_game) Log::Error("Did nit find MiniGame {0}", game);
    if (!_game) return CloseAnimated();
    _txtTitle->SetText(_texts->GetText(_game->Title));
    _txtDesc->SetText(_texts->GetText(_game->Description));
    ShowThumbnail(*_game, *_thumbnailParent);
    _freePlayPanel->SetActive(IsFree());
    _gemPlayPanel->SetActive(!IsFree());
    OnPress(*_btnPlay, [this] { return PlayMiniGame(); });
}

void PlayMiniGameDialog::Fields(FieldList& f)
{
    f.FIELDS(_btnPlay, _freePlayPanel, _gemPlayPanel, _thumbnailParent, _txtTitle, _txtDesc);
}

bool PlayMiniGameDialog::IsFree() const
{
    return EpisodeMiniGame::IsFree(_params.EpisodeId, *_mergeGridData, *_preferences);
}

Task<> PlayMiniGameDialog::PlayMiniGame()
{
    if (_visit->IsOnTheWay()) return {};
    if (!IsFree() && (*_wallet)[BankId::Gem] < 1)
    {
        _toast->Show(_texts->GetText("MiniGameNeedsGem"));
        return {};
    }
    if (!IsFree()) Caught(_bankApi->Sink({{BankId::Gem, 1}, ReasonMeta("play_mini_game")})).Forget();
    _visit->BeginPaidRun(_params.EpisodeId);
    _mergeGridData->IncrementMiniGamePlayCount(_params.EpisodeId);
    _storageApi->Set(*_mergeGridData, true).Forget();
    return _visit->Enter(_game, *this);
}
