#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"

class Button;
class LostPanel;
class WinPanel;

// The parts of the mini-games' kit that none of the present games needs.
class ArcadePage : public Component
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Ref<Button> _btnWin, _btnLose, _btnRetry;
    Ref<WinPanel> _winPanel;
    Ref<LostPanel> _lostPanel;
};
