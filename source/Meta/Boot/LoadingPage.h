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
    void Init(OnlineObjectLoading& objectLoading, ConnectFailDialog::Factory& connectFailDialog, VelmoraScenes& scenes,
        LoadingPanel& loading, UserWallet& wallet, CurrentLevel& currentLevel, LevelResults& levelResults,
        AnalyticsManager& analytics, CustomBuildData& buildData, Topic<DoneLoadGame>& doneLoadGame,
        Topic<DoneLoadGameAnim>& doneLoadGameAnim);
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
    bool _isRetryPressed = false;

    ConnectFailDialog::Factory* _connectFailDialogFactory = nullptr;
    VelmoraScenes* _scenes = nullptr;
    LoadingPanel* _loading = nullptr;
    UserWallet* _wallet = nullptr;
    CurrentLevel* _currentLevel = nullptr;
    LevelResults* _levelResults = nullptr;
    AnalyticsManager* _analytics = nullptr;
    Topic<DoneLoadGame>* _doneLoadGame = nullptr;
    Topic<DoneLoadGameAnim>* _doneLoadGameAnim = nullptr;
};
