#include "Common/Scenes/LoadingPanel.h"
#include "Engine/Base/EnumNames.h"
#include "Engine/Data/Random.h"

Task<LoadingPanel::Handle> LoadingPanel::Activate(int tutorialLevel, LoadingType reason)
{
    Handle handle(*this);
    if (!_loadingPanel)
    {
        Log::Error("loadingPanel is not assigned in LoadingPanel component. Loading screen will not be shown.");
        co_return std::move(handle);
    }
    if (_loadingPanel->IsActive()) co_return std::move(handle);
    Log::Info("Loading: {0}", std::string(EnumNames<LoadingType>[size_t(reason)]));
    _canvasGroup->Opacity = 1;
    _loadingPanel->SetActive(true);
    if (!_tutorials.empty())
    {
        bool hasOwn = tutorialLevel >= 1 && tutorialLevel <= std::min(MaxTutorialLevel, int(_tutorials.size()));
        _tutorials[size_t(hasOwn ? tutorialLevel - 1 : _random->Next(0, int(_tutorials.size())))]->SetActive(true);
    }
    if (_enterAnim) co_await _enterAnim->Play().Done(Life());
    co_return std::move(handle);
}

bool LoadingPanel::IsActive() const { return (_loadingPanel && _loadingPanel->IsActive()) || _splashLoadingActive; }

void LoadingPanel::Deactivate()
{
    if (_loadingPanel && _loadingPanel->IsActive() && !_deactivating) Exit().Forget();
}

Task<> LoadingPanel::Exit()
{
    _deactivating = true;
    try
    {
        if (_exitAnim) co_await _exitAnim->Play().Done(Life());
        _loadingPanel->SetActive(false);
        for (const auto& page : _tutorials) page->SetActive(false);
    }
    catch (const Cancelled&)  // the game ends
    {
        co_return;
    }
    catch (...)
    {
        Log::Exception(std::current_exception(), "taking the loading overlay down");
    }
    _deactivating = false;
    _doneLoadGameAnimPub->Publish();  // also after a failure: the level waits for it
}

void LoadingPanel::Fields(FieldList& f)
{
    f.FIELDS(_enterAnim, _exitAnim, _rcBlocker, _canvasGroup);
    f("loadingPanel", _loadingPanel)("Tutorials", _tutorials);
}
