#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Menu/Doors.h"
#include "Meta/Account/Settings/SettingsPage.h"
#include "Meta/Play/ReplayCompletedLevelDialog.h"

class LevelsData;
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
    void Created() override;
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
    std::vector<AssetRef<Template>> _stretches;  // laid in turn; each holds the buttons of a few levels

    Service<MyProfile> _myProfile;
    Service<LevelsData> _levelsData;
    Service<CurrentLevel> _currentLevel;
    Service<LevelResults> _results;
    Service<PlayDoor> _playDoor;
    Service<ReplayCompletedLevelDialog::Factory> _replayDialog;
    Service<SettingsPage::Factory> _settingsFactory;
    Service<Topic<GameOpened>> _gameOpened;

    std::vector<Ref<RoadMapButton>> _buttons;  // by level
};
