#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Menu/Doors.h"

class DynamicTexts;
class LevelsData;
class PlayerLevels;
class PlayerPrefsPro;
class Scrivo;
class UserWallet;

// Asks whether to skip the warm-ups that are left. Either answer leads back to the play dialog.
class SkipTutorialDialog : public AnimatedUIAsync<SkipTutorialDialog>
{
public:
    static void ForgetReplay(PlayerPrefsPro& preferences);  // that the player has asked for the warm-ups again

    void Created() override;
    void Fields(FieldList& f) override;

private:
    void SkipTutorial();
    Task<> CloseWindow();

    Ref<Scrivo> _txtHeader;
    Ref<Button> _btnClose, _btnSkip;

    Service<UserWallet> _wallet;
    Service<PlayerLevels> _playerLevels;
    Service<const LevelsData> _levels;
    Service<PlayerPrefsPro> _preferences;
    Service<DynamicTexts> _texts;
    Service<PlayDoor> _playDoor;
};
