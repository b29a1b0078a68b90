#include "Meta/Play/ReplayCompletedLevelDialog.h"

#include "Common/Level/CurrentLevel.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/PlayerLevels.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/FillIn.h"
#include "Common/Text/Scrivo.h"
#include "Framework/Users/MyProfile.h"

void ReplayCompletedLevelDialog::Created()
{
    AnimatedDialog::Created();
    _txtPlayText->SetText(FillIn(_texts->GetText("PlayCurrentLevel"), _levels->NextTitle()));
    OnPress(*_btnPlay, [this] { return OnPlayClicked(); });
}

Task<> ReplayCompletedLevelDialog::OnPlayClicked()
{
    _currentLevel->Level = _profile->GetLevel();
    return CloseThen(*this, [this] { return Task<>(_playDoor->Create()); });
}
