#pragma once
#include "Common/Menu/Doors.h"
#include "Common/ShellMessages.h"
#include "Gameplay/Pieces/PieceViewHandle.h"

class Button;
class MergeGridData;
class PlayerPrefsPro;

// A bubble at the last item of a completed chain, which leads to the episode's mini-game. It opens towards the middle
// of the board.
class MergeCloud : public Component
{
public:
    void ShowPanel(PieceViewHandle target, std::string episodeId);
    void HidePanel();

    void Created() override;
    void Started() override;
    void LateUpdate() override { Follow(); }
    void Fields(FieldList& f) override;

private:
    void Follow();
    void UpdateBadges();
    Task<> PlayMiniGame();

    Ref<SceneObject> _leftPanel, _rightPanel;  // for an item on that side
    Ref<Button> _btnLeftPlay, _btnRightPlay;
    Ref<SceneObject> _leftBadge, _rightBadge;  // the next game is free
    Service<PlayMiniGameDoor> _door;
    Service<MergeGridData> _mergeGridData;
    Service<const PlayerPrefsPro> _preferences;
    Service<Topic<MiniGameStateChanged>> _miniGameState;
    PieceViewHandle _target;
    std::string _episodeId;
};
