#pragma once
#include "Common/Menu/MenuMessages.h"
#include "Meta/Areas/AreaCompletedDialog.h"
#include "Meta/Areas/EpisodeUnlockDialog.h"

class LevelsData;
class LoadingPanel;
class PlayerPrefsPro;
class UserWallet;

// Shows the current area behind the home page, and celebrates what a win has completed. Each sequence decides whether
// it is due and plays once; it lowers the sequencer's blocker only while it waits for the player.
class AreaManager : public Component
{
public:
    Task<> PlayAreaCompleted();
    Task<> PlayEpisodeCompleted();
    Task<> PlayChampionUnlocked();

    void LoadArea();     // shows the current area's scene
    void LoadNewArea();  // after an area has been completed

    void Started() override { LoadFirstArea().Forget(); }
    void Fields(FieldList& f) override;

private:
    Task<> LoadFirstArea();
    Task<> WaitForAreas();
    Task<> WithPageCleared(double speed, Task<> (AreaManager::*sequence)());
    Task<> PresentNewArea();
    Task<> EnterChampionStages();
    bool IsChampionEntryDue() const;
    int Level() const;

    Ref<SceneView> _areaBackground;
    Ref<Timeline> _backgroundAnim;  // brings the home page's controls in; backwards it clears the view
    Ref<SceneObject> _champInnerPanel, _enterChampPanel;
    Ref<Button> _btnEnterChamp;
    Ref<Timeline> _enterChampAnim, _champController;

    Service<AreaLogic> _areaLogic;
    Service<AreaCompletedDialog::Factory> _areaCompletedDialogFactory;
    Service<Topic<DoneTaskUpdate>> _doneTaskUpdatePublisher;
    Service<EpisodeUnlockDialog::Factory> _episodeUnlockDialog;
    Service<UserWallet> _userWallet;
    Service<LevelsData> _levelsData;
    Service<PlayerPrefsPro> _preferences;
    Service<LoadingPanel> _loading;
};
