#pragma once
#include "Engine/Interface/Pointer.h"
#include "Gameplay/UI/LevelEnd/QuitPanelDialog.h"

class GridView;
class LoadingPanel;
class SceneTree;
class StateManager;

// Opens the quit panel at the back key and at NeedQuitPanel, one at a time.
class QuitButtonListener : public Object, public ITick
{
public:
    QuitButtonListener();
    void Tick() override;

private:
    void Open();
    Task<> Create();

    Service<GridView> _gridView;
    Service<const Pointer> _pointer;
    Service<const StateManager> _states;
    Service<const LoadingPanel> _loading;
    Service<SceneTree> _scene;
    Service<QuitPanelDialog::Factory> _dialogs;
    Service<Topic<Core::NeedQuitPanel>> _needPanel;
    Service<Topic<Core::UserQuit>> _quit;
    Ref<QuitPanelDialog> _instance;
    Task<> _opening;
    bool _hasQuit = false;
};
