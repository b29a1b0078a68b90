#pragma once
#include "Common/Network/ConnectFailDialog.h"

class AnalyticsManager;
class LanguageTest;
class LoadingPanel;
class OnlineObjectLoading;
class SplashController;
class UserWallet;
class VelmoraScenes;
struct CurrentLevel;
struct CustomBuildData;
struct DoneLoadGame;
struct DoneLoadGameAnim;
struct LevelResults;
struct LoadingProgress;

// Reads the player's data behind the splash, then opens the menu; for a new player, the first warm-up.
class LoadingPage : public Component
{
public:
    void Created() override;
    void Started() override { Run().Forget(); }
    void Fields(FieldList& f) override;

private:
    Task<> Run();
    void OnProgress(const LoadingProgress& progress);
    Task<> WaitForRetry();
    Task<> LoadNextScene();
    Task<> OpenFirstScene();

    Ref<SplashController> _splash;
    Ref<LanguageTest> _languageTest;  // optional

    Service<ConnectFailDialog::Factory> _connectFailDialogFactory;
    Service<VelmoraScenes> _scenes;
    Service<LoadingPanel> _loading;
    Service<UserWallet> _wallet;
    Service<CurrentLevel> _currentLevel;
    Service<LevelResults> _levelResults;
    Service<AnalyticsManager> _analytics;
    Service<Topic<DoneLoadGame>> _doneLoadGame;
    Service<Topic<DoneLoadGameAnim>> _doneLoadGameAnim;
    Service<OnlineObjectLoading> _objectLoading;
    Service<CustomBuildData> _buildData;

    bool _isRetryPressed = false;
};
