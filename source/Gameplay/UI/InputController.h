#pragma once
#include "Engine/Draw/Screen.h"
#include "Engine/Interface/Pointer.h"
#include "Gameplay/Visual/GridView.h"
#include "Gameplay/Visual/VisualLockedPieces.h"

// Turns the player's finger on the board into swaps and taps. What may be played is up to the board.
class InputController : public Component
{
public:
    bool RejectSwapMode = false;  // a power-up waits for its target: only taps count
    bool ForceBlocked = false;    // nothing counts

    void Created() override;
    void Update() override;
    void Fields(FieldList& f) override { f.FIELDS(_minDistance); }

private:
    void Press();
    void Release();
    void Drag();
    bool HasMoved(Vector2 way) const { return way.SquaredLength() >= _minDistance * _minDistance; }
    bool HasFallenAway() const;

    PieceView* TryGetPiece(Vector2 pixel) const;  // that may be touched
    PieceView* FindPiece(Vector2 world) const;    // the one seen there
    PieceView& GetBestChildrenPiece(PieceView& piece, Vector2 world) const;
    bool IsCovered(Vector2 pixel) const;  // by something in front of the board
    bool IsBlocked(Vector2Int from, Vector2Int to) const;
    bool IsLocked(Vector2Int from, Vector2Int to) const;  // by a booster that is about to hit there
    bool IsBlockedByTutorial(Vector2Int cell) const;

    Task<> RelayInput(Vector2Int cell);
    Task<> RelayInput(Vector2Int from, Vector2Int to);

    Vector2 ToWorld(Vector2 pixel) const;

    float _minDistance = 0.1f;  // units that a finger travels before it drags
    Service<GridView> _gridView;
    Service<Pointer> _pointer;
    Service<Screen> _screen;
    OptionalService<ILoadingPanel> _loadingPanel;
    OptionalService<TutorialManager> _tutorialManager;
    OptionalService<VisualLockedPieces> _visualLockedPieces;
    OptionalService<Topic<Core::NeedSwapModeChange>> _swapModeChange;
    PieceViewHandle _clicked;  // pressed, and neither tapped nor dragged yet
    Vector2 _firstClick;       // where, in the world
};
