#pragma once
#include "Board/Level/LevelTopics.h"
#include "Common/Scenes/LoadingPanel.h"
#include "Common/Scenes/VelmoraScenes.h"
#include "Common/Sound/AudioPlayer.h"

// Opens a fresh level whenever the level scene is shown, and ends it when the menu is.
// Also lets the bird bring its gifts.
class GameplayCoreInstaller : public Component
{
public:
    Scope* Level() const { return _gamePlayCore ? &*_gamePlayCore : nullptr; }  // none while there is no level

    void StartGame();  // opens a level unless one is open, and announces it to the scene again

    void Created() override;
    void Destroyed() override { DestroyLastCore(); }
    void Fields(FieldList& f) override;

private:
    void OnGameOpened(const GameOpened& opened);
    void DestroyLastCore() { _gamePlayCore.reset(); }
    Task<> OnPlaySeabirdAnim(int index);
    Task<> PlayWoosh();

    Ref<SceneObject> _place;

    Ref<Timeline> _seabirdAnim;
    std::vector<Ref<SceneObject>> _seabirdGifts;  // one, two and three of them
    AssetRef<AudioPlayer> _wooshSFX;
    float _animTime = 2;  // seconds until the bird is seen

    Service<VelmoraScenes> _scenes;
    OptionalService<LoadingPanel> _loadingPanel;
    Service<Topic<GameOpened>> _gameOpened;
    Service<Topic<MenuOpened>> _menuOpened;
    Service<Topic<Core::PlaySeabirdAnim>> _playSeabirdAnim;

    OwnedScope _gamePlayCore;
};
