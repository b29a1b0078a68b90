#include "Meta/Boot/LoadingPage.h"

#include "Common/Analytics/ABTests/LanguageTest.h"
#include "Common/Analytics/AnalyticsManager.h"
#include "Common/Level/CurrentLevel.h"
#include "Common/Level/LevelResults.h"
#include "Common/Scenes/LoadingPanel.h"
#include "Common/Scenes/VelmoraScenes.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Player/PlayerData.h"
#include "Framework/Sync/OnlineObjectLoading.h"
#include "Framework/Utility/DeferredCall.h"
#include "Meta/Boot/SplashController.h"

// Shares of the bar.
static constexpr float DataLoaded = 0.8f, SceneOpening = 0.9f;

void LoadingPage::Created()
{
    _analytics->SetStoreName(_buildData->StoreName);
    _objectLoading->Progress.Subscribe(Life(), [this](const LoadingProgress& progress) { OnProgress(progress); });
}

Task<> LoadingPage::Run()
{
    // After a switch of accounts these records still hold the previous player's data.
    *_currentLevel = {};
    *_levelResults = {};
    _loading->Deactivate();

    while (!co_await LoadPlayerData(Owner().In())) co_await WaitForRetry();
    if (_languageTest) _languageTest->ExecuteTask();
    co_await LoadNextScene();
}

void LoadingPage::OnProgress(const LoadingProgress& progress)
{
    if (progress.Total > 0)
        _splash->ShowProgress(DataLoaded * std::min(1.0f, float(progress.Loaded) / float(progress.Total)));
}

Task<> LoadingPage::WaitForRetry()
{
    _isRetryPressed = false;
    const auto retry = [page = Ref(*this)] {
        if (page) page->_isRetryPressed = true;
    };
    Ref<ConnectFailDialog> dialog =
        co_await _connectFailDialogFactory->Create({.Type = ConnectionType::ForceRetry, .Retry = retry});
    co_await WaitUntil([this] { return _isRetryPressed; }, Life());
    if (dialog) dialog->CloseAnimated();
}

Task<> LoadingPage::LoadNextScene()
{
    _splash->ShowProgress(SceneOpening);
    _loading->SetSplashLoadingState(true);
    DeferredCall splashLoading = DeferredCall::Create([loading = Ref(*_loading)] {
        if (loading) loading->SetSplashLoadingState(false);
    });
    try
    {
        co_await OpenFirstScene();
        co_await _splash->PlayExitAnim();
    }
    catch (const std::exception& error)
    {
        Log::Exception(error, "opening the first scene");
    }
    splashLoading.Dispose();
    _doneLoadGameAnim->Publish();
    _splash->Dispose();
}

Task<> LoadingPage::OpenFirstScene()
{
    if ((*_wallet)[BankId::Level] != 0 || (*_wallet)[BankId::TutorialLevel] != 0)
        co_return co_await _scenes->LoadMenu(false);

    _analytics->SendFirstLaunch();
    const Task<DoneLoadGame> boardStands = _doneLoadGame->Next(Life());
    co_await _scenes->LoadGame();
    co_await boardStands;
}

void LoadingPage::Fields(FieldList& f) { f.FIELDS(_splash, _languageTest); }
