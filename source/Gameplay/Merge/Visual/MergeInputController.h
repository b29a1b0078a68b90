#pragma once
#include "Common/Scenes/ILoadingPanel.h"
#include "Common/Tutorial/MergeCommons.h"
#include "Engine/Interface/Pointer.h"
#include "Gameplay/Merge/Visual/MergeBackground.h"
#include "Gameplay/Merge/Visual/MergeGridView.h"

class TutorialManager;

// Turns a press on an item and the release that follows into two taps on the board. In between only the item's visual
// part moves. Its object needs a HitArea over the cells: a press counts only where nothing covers that.
class MergeInputController : public Component
{
public:
    bool ForceBlocked = false;

    void Update() override;
    void Destroyed() override { _commons->IsPointerDown = false; }

private:
    bool IsOpen() const;
    void Press();
    void Hold();
    void Release();
    void Drop(std::optional<Vector2Int> onto);  // none: the piece returns to its cell

    Vector3 FindTarget();  // where the held item heads for; marks the tile there
    void Mark(MergeBackground* tile, PieceAnimation state, PieceAnimation afterwards);
    void ReleaseLastBack();

    Vector2Int PointedCell() const { return _gridView->CellAt(_pointer->Position()); }
    PieceViewHandle TryGetPiece() const;
    bool IsCovered() const;
    Task<> RelayInput(Vector2Int cell);

    Ref<MergeGridView> _gridView{Service<MergeGridView>()};
    Service<TutorialManager> _tutorialManager;
    Service<Pointer> _pointer;
    Service<ILoadingPanel> _loadingPanel;
    Service<MergeCommons> _commons;

    PieceViewHandle _clicked;                              // held
    Ref<MergeBackground> _lastBG;                          // marked by the drag
    PieceAnimation _lastAnimation = PieceAnimation::Idle;  // what it showed before
};
