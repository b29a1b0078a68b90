#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Menu/Doors.h"
#include "Common/Text/Scrivo.h"

class DynamicTexts;
class MyProfile;
class PlayerLevels;
struct CurrentLevel;

// Answers a tap on a level of the road map that has been won already, by offering the player's current level.
class ReplayCompletedLevelDialog : public AnimatedUIAsync<ReplayCompletedLevelDialog>
{
public:
    void Created() override;
    void Fields(FieldList& f) override { f.FIELDS(_txtPlayText, _btnPlay); }

private:
    Task<> OnPlayClicked();

    Ref<Scrivo> _txtPlayText;
    Ref<Button> _btnPlay;

    Service<const MyProfile> _profile;
    Service<CurrentLevel> _currentLevel;
    Service<DynamicTexts> _texts;
    Service<PlayerLevels> _levels;
    Service<PlayDoor> _playDoor;
};
