#pragma once

#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Menu/Doors.h"
#include "Meta/Account/Settings/SettingsPage.h"
#include "Meta/Play/ReplayCompletedLevelDialog.h"

class LevelsData;
class LoadingPanel;
class MyProfile;
class RoadMapButton;
class ScrollView;
struct CurrentLevel;
struct GameOpened;
struct LevelResults;

// The road of all levels, with a balloon over the one that is played next.
class RoadMapManager : public AnimatedUIAsync<RoadMapManager>
{
public:
    void Init(MyProfile& myProfile, LevelsData& levelsData, CurrentLevel& currentLevel, LevelResults& results,
        LoadingPanel& loading, PlayDoor& playDoor, ReplayCompletedLevelDialog::Factory& replayDialog,
        SettingsPage::Factory& settingsFactory, Topic<GameOpened>& gameOpened);
    void Started() override;
    void Fields(FieldList& f) override;

private:
    void LayRoad();
    void SetRoadMap();
    Task<> SetBalloon();
    Task<> LoadLevel(int index);
    Task<> OpenSettings();
    Vector3 BalloonPlaceAt(int level) const;

    Ref<ScrollView> _scroll;
    Ref<Button> _btnSettings;
    Ref<SceneObject> _road, _balloon;
    std::vector<std::shared_ptr<const Template>> _stretches;  // laid in turn; each holds the buttons of a few levels
    std::vector<Ref<RoadMapButton>> _buttons;                 // by level

    MyProfile* _myProfile = nullptr;
    LevelsData* _levelsData = nullptr;
    CurrentLevel* _currentLevel = nullptr;
    LevelResults* _results = nullptr;
    LoadingPanel* _loading = nullptr;
    PlayDoor* _playDoor = nullptr;
    ReplayCompletedLevelDialog::Factory* _replayDialog = nullptr;
    SettingsPage::Factory* _settingsFactory = nullptr;
};
