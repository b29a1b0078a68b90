#pragma once
#include "Common/Scenes/ILoadingPanel.h"
#include "Common/ShellMessages.h"
#include "Engine/Base/ReleaseHandle.h"
#include "Engine/Interface/Group.h"
#include "Engine/Motion/Timeline.h"

class Random;

enum class LoadingType : uint8_t { GameStart, ToLevel, ToMenu, RePlay, GenerateGrid, Purchase, Other };

// The overlay that covers the game while its scenes change, with a tip to look at: the first to let go takes it down
// for all. Beside it stands the blocker that swallows every touch while a TouchBlock is held.
class LoadingPanel : public Component, public ILoadingPanel
{
public:
    void Deactivate();
    using Handle = ReleaseHandle<LoadingPanel, &LoadingPanel::Deactivate>;  // takes the overlay down

    // Ends when the game is covered. After each of the first tutorial levels comes a tip of its own.
    Task<Handle> Activate(LoadingType reason) { return Activate(100, reason); }
    Task<Handle> Activate(int tutorialLevel, LoadingType reason);
    bool IsActive() const override;

    void SetSplashLoadingState(bool state) { _splashLoadingActive = state; }

    void Fields(FieldList& f) override;

private:
    static constexpr int MaxTutorialLevel = 4;
    Task<> Exit();
    void ActivateRCBlock() override
    {
        if (_rcBlocker) _rcBlocker->SetActive(true);
    }
    void DeactivateRCBlock() override
    {
        if (_rcBlocker) _rcBlocker->SetActive(false);
    }

    Ref<SceneObject> _loadingPanel, _rcBlocker;
    Ref<Timeline> _enterAnim, _exitAnim;
    Ref<Group> _canvasGroup;
    std::vector<Ref<SceneObject>> _tutorials;  // the tip pages
    Service<Topic<DoneLoadGameAnim>> _doneLoadGameAnimPub;
    Service<Random> _random;
    bool _splashLoadingActive = false, _deactivating = false;
};
