#include "Gameplay/Visual/Obstacles/DeactiveAfterInitGoal.h"
#include "Board/Grid/GridData.h"

void DeactiveAfterInitGoal::Created()
{
    if (!_gridData || !_pieceStateChange || !_doneTargetUpdate) return;
    _pieceView = Owner().Get<PieceView>();
    const Core::PieceId target =
        Need(_pieceView->Rules()->InstantiateOnDestroy, "what " + Owner().Name + " releases").TargetPieceId;
    _pieceView->Spawned.Subscribe(Life(), [this](const PieceSpawned&) { OnPieceSpawned().Forget(); });
    _pieceView->BackToPool.Subscribe(Life(), [this](const PieceReturned&) { OnPieceDestroyed().Forget(); });
    _pieceStateChange->Subscribe(Life(), [this](const Core::PieceStateChange& change) {
        if (change.PieceId == _pieceView->Id()) SetItemAnimState();
    });
    _doneTargetUpdate->Subscribe(Life(), [this, target](const Core::DoneTargetUpdate& update) {
        if (update.Id == target) SetItemAnimState();
    });
}

void DeactiveAfterInitGoal::Fields(FieldList& f) { f.FIELDS(_deactivateAfterInitGoalHandler); }

// The board sets the health of a new view in the frame in which it makes it.
Task<> DeactiveAfterInitGoal::OnPieceSpawned()
{
    IsDeactive = false;
    co_await At(Moment::Late, Owner().Use());
    SetItemAnimState();
}

// The others of its kind look again while what it released is still landing.
Task<> DeactiveAfterInitGoal::OnPieceDestroyed()
{
    const Core::PieceStateChange gone{_pieceView->Id(), false};
    _pieceStateChange->Publish(gone);
    for (double pause : {0.3, 0.7})
    {
        co_await Delay(pause, Life());
        _pieceStateChange->Publish(gone);
    }
}

void DeactiveAfterInitGoal::SetItemAnimState()
{
    if (IsDeactive || IsItemActive()) return;
    IsDeactive = true;
    _deactivateAfterInitGoalHandler->Deactivate();
}

// The rules are asked, so that the look never disagrees with them. A piece that they have removed is about to burst.
bool DeactiveAfterInitGoal::IsItemActive() const
{
    const Core::PieceData* piece = _pieceView->UniqueId.IsNone() ? nullptr : _gridData->Find(_pieceView->UniqueId);
    return !piece || !_gridData->IsInitEnoughGoal(*piece);
}
