#pragma once
#include "Common/Shell/LoadingPanel.h"
#include "Common/Shell/VelmoraScenes.h"

// Opens a fresh level whenever the level scene is shown, and ends it when the menu is.
class GameplayCoreInstaller : public Component
{
public:
    Scope* Level() const { return _gamePlayCore ? &*_gamePlayCore : nullptr; }      // none while there is no level

    void Init(Topic<GameOpened>& gameOpened, Topic<MenuOpened>& menuOpened, VelmoraScenes& scenes, LoadingPanel* panel);
    void Destroyed() override { DestroyLastCore(); }
    void Fields(FieldList& f) override { f("_place", _place); }

private:
    void OnGameOpened(const GameOpened& opened);
    void DestroyLastCore() { _gamePlayCore.reset(); }

    VelmoraScenes* _scenes = nullptr;
    LoadingPanel* _loadingPanel = nullptr;
    Ref<SceneObject> _place;
    OwnedScope _gamePlayCore;
};
