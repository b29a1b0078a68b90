#pragma once
#include "Engine/Interface/Group.h"
#include "Engine/Scene/Scene.h"
#include <optional>

struct FocusChanged;
class GameParent;
class MainMenuParent;
class MiniGameParent;

// The roots of the scenes that are loaded now. Each enters itself.
struct SceneRoots
{
    Ref<GameParent> Game;
    Ref<MainMenuParent> Menu;
    Ref<MiniGameParent> MiniGame;
};

// The root of the level scene. Time stands still while the player looks elsewhere.
class GameParent : public Component
{
public:
    void SetActive(bool state);
    SceneObject& World() const { return *_menuParent; }  // levels stand here
    SceneObject& Interface() const { return *_uiParent; }

    void Init(SceneRoots& roots, Topic<FocusChanged>& focus);
    void OnDisabled() override { SetPaused(false); }
    void Fields(FieldList& f) override;

private:
    void SetPaused(bool paused);
    Ref<SceneObject> _menuParent, _uiParent;
    bool _isPaused = false;
};

// The root of the menu scene.
class MainMenuParent : public Component
{
public:
    void SetActive(bool state);
    SceneObject& Pages() const { return *_pages; }
    SceneObject& Dialogs() const { return *_dialogs; }  // above the pages

    void Init(SceneRoots& roots) { roots.Menu = *this; }
    void Fields(FieldList& f) override;

private:
    Ref<SceneObject> _menuParent, _pages, _dialogs;
    Ref<Group> _uiCanvasGroup;
};

// The root of the scene in which mini-games are played. Time stands still here too while the player looks elsewhere.
class MiniGameParent : public Component
{
public:
    void SetActive(bool state) { _parent->SetActive(state); }
    SceneObject& Parent() const { return *_parent; }  // each game stands here

    void Init(SceneRoots& roots, Topic<FocusChanged>& focus);
    void OnDisabled() override { SetPaused(false); }
    void Fields(FieldList& f) override;

private:
    void SetPaused(bool paused);
    Ref<SceneObject> _parent;
    std::optional<double> _ownTimeScale;  // while paused: a game may have stopped time itself
};
