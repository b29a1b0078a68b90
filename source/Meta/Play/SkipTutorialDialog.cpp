#include "Meta/Play/SkipTutorialDialog.h"

#include "Common/Level/LevelsData.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/PlayerLevels.h"
#include "Common/Menu/SettingKeys.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Utility/PlayerPrefsPro.h"

void SkipTutorialDialog::ForgetReplay(PlayerPrefsPro& preferences)
{
    preferences.DeleteKey(SettingKey::ShowTutorial);
    preferences.Save();
}

void SkipTutorialDialog::Created()
{
    AnimatedDialog::Created();
    const std::string left = std::to_string(_levels->TutorialLevelCount - (*_wallet)[BankId::TutorialLevel]);
    std::string header = _texts->GetText("SkipTutorialTitle");
    for (size_t place; (place = header.find('$')) != std::string::npos;) header.replace(place, 1, left);
    _txtHeader->SetText(header);

    _btnClose->AddListener([this] { CloseWindow().Forget(); }, Life());
    _btnSkip->AddListener([this] { SkipTutorial(); }, Life());
}

void SkipTutorialDialog::SkipTutorial()
{
    _playerLevels->SkipTutorialLevels();
    ForgetReplay(*_preferences);
    CloseWindow().Forget();
}

Task<> SkipTutorialDialog::CloseWindow()
{
    _btnClose->Interactable = _btnSkip->Interactable = false;
    return CloseThen(*this, [this] { return Task<>(_playDoor->Create()); });
}

void SkipTutorialDialog::Fields(FieldList& f) { f.FIELDS(_txtHeader, _btnClose, _btnSkip); }
