#include "MiniGames/Arcade/Dialogs/PlayMiniGameMenuDialog.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "MiniGames/Arcade/Dialogs/Thumbnail.h"
#include "MiniGames/Arcade/MiniGameVisit.h"
#include "MiniGames/Arcade/MiniGamesCollection.h"

void PlayMiniGameMenuDialog::Created()
{
    AnimatedDialog::Created();
    const MiniGameRef game = _collection->GetGame();
    if (!game) return CloseAnimated();
    _txtTitle->SetText(_texts->GetText(game->Title, game->Title));
    _txtDesc->SetText(_texts->GetText(game->Description, game->Description));
    ShowThumbnail(*game, *_thumbnailParent);
    OnPressOnce(*_btnPlay, [this, game] { return _visit->Enter(game, *this); });
    OnPressOnce(*_btnSkipPlay, [this] { return Btn_Skip_Click(); });
}

void PlayMiniGameMenuDialog::Fields(FieldList& f)
{
    f.FIELDS(_txtTitle, _txtDesc, _btnPlay, _btnSkipPlay, _thumbnailParent);
}

Task<> PlayMiniGameMenuDialog::Btn_Skip_Click()
{
    if (_visit->IsOnTheWay()) return {};
    _collection->SkipMiniGame();
    return CloseThen(*this, [this] { return Task<>(_playDialog->Create()); });
}
