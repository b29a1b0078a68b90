#pragma once
#include "Engine/Interface/Pointer.h"
#include "Gameplay/UI/LevelEnd/QuitPanelDialog.h"

class GridView;

// Opens the quit panel at the back key and at NeedQuitPanel, one at a time.
class QuitButtonListener : public Object, public ITick
{
public:
    explicit QuitButtonListener(Scope& level);
    void Tick() override;

private:
    void Open();
    Task<> Create();

    Scope& _level;
    GridView& _gridView;
    Pointer& _pointer;
    Ref<QuitPanelDialog> _instance;
    Task<> _opening;
    bool _hasQuit = false;
};
