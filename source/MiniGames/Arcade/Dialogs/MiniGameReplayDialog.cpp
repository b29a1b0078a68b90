#include "MiniGames/Arcade/Dialogs/MiniGameReplayDialog.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "MiniGames/Arcade/MiniGameVisit.h"

void MiniGameReplayDialog::Fields(FieldList& f)
{
    f.FIELDS(_btnReplay, _descriptionText, _thumbnailParent, _usualPicture);
}

void MiniGameReplayDialog::SetReplayData(
    std::function<void()> replay, const std::string& descriptionKey, const AddressableLoader& thumbnail)
{
    OnPressOnce(*_btnReplay, [this, replay] {
        replay();
        return CloseAnimatedAsync();
    });
    _descriptionText->SetText(_texts->GetText(descriptionKey.empty() ? "MiniGameLostDesc" : descriptionKey));
    _usualPicture->SetActive(!thumbnail.InstantiateAsset(Owner().In(), *_thumbnailParent));
}

void MiniGameReplayDialog::CloseAnimated()
{
    _visit->GiveUp().Forget();
    CloseAnimatedAsync().Forget();
}
