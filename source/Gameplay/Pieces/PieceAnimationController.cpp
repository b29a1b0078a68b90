#include "Gameplay/Pieces/PieceAnimationController.h"
#include "Gameplay/Pieces/PieceView.h"

void PieceAnimationController::Created()
{
    for (PieceAnimationData* data : Owner().AllInChildren<PieceAnimationData>()) PieceAnimationDic.emplace(data->State, data);
}

void PieceAnimationController::SetPieceView(PieceView& view) { _pieceView = view; }

PieceAnimationData* PieceAnimationController::Find(PieceAnimation state) const
{
    auto found = PieceAnimationDic.find(state);
    return found == PieceAnimationDic.end() ? nullptr : found->second.Get();
}

Task<> PieceAnimationController::Play(PieceAnimation state, CancelToken token)
{
    _currentState = state;
    PieceAnimationData* data = Find(state);
    if (!data || !data->Director) co_return;
    try { co_await data->Director->Play().Done(token); }
    catch (const Cancelled&) {}
}

Task<> PieceAnimationController::PlayHintAnimation(CancelToken token) { return Play(PieceAnimation::Hint, token); }

void PieceAnimationController::PlayAnim(const std::string& state)
{
    if (auto known = ValueOf<PieceAnimation>(state)) Play(*known).Forget();
}

void PieceAnimationController::ForceCancel()
{
    if (PieceAnimationData* data = Find(_currentState); data && data->Director) data->Director->Stop();
}

void PieceAnimationController::KillCurrent() { ForceCancel(); }

int PieceAnimationController::GetExternalDelay(PieceAnimation state) const
{
    PieceAnimationData* data = Find(state);
    return data ? data->ExternalWaitTimeMillisecond : 0;
}

Task<> PieceAnimationController::ExternalWait(PieceAnimation state, CancelToken token)
{
    if (!Find(state)) co_return;
    try { co_await Delay(GetExternalDelay(state) / 1000.0, token); }
    catch (const Cancelled&) {}
}

void PieceAnimationController::Fields(FieldList& f) { f("_disableAnimInIdle", _disableAnimInIdle); }
void PieceAnimationController::Actions(ActionList& a) { a("PlayAnim", &PieceAnimationController::PlayAnim); }
