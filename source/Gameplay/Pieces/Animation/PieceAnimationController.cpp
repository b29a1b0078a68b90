#include "Gameplay/Pieces/Animation/PieceAnimationController.h"
#include "Engine/Base/Log.h"
#include "Gameplay/Pieces/PieceView.h"

using enum PieceAnimation;

void PieceAnimationController::Created()
{
    for (PieceAnimationData* data : Owner().AllInChildren<PieceAnimationData>())
        if (data->Owner().FindInParents<PieceAnimationController>() == this)
            PieceAnimationDic.insert_or_assign(data->State, data);
}

void PieceAnimationController::SetPieceView(PieceView& view)
{
    _pieceView = view;
    view.Spawned.Subscribe(Life(), [this](const PieceSpawned&) {
        for (auto& [state, data] : PieceAnimationDic) data->Rearm();
    });
}

PieceAnimationData* PieceAnimationController::Find(PieceAnimation state) const
{
    auto found = PieceAnimationDic.find(state);
    return found == PieceAnimationDic.end() ? nullptr : found->second.Get();
}

// ---- playing ----

Task<> PieceAnimationController::Play(PieceAnimation state, CancelToken token)
{
    try
    {
        co_await Run(state, token);
    }
    catch (const Cancelled&)
    {}
    catch (...)
    {
        Log::Exception(std::current_exception(), "playing " + NameOf(state) + " of " + Owner().Name);
    }
}

Task<> PieceAnimationController::PlayHintAnimation(CancelToken token) { return Run(Hint, token); }

void PieceAnimationController::PlayAnim(const std::string& state)
{
    if (auto known = ValueOf<PieceAnimation>(state)) Play(*known).Forget();
}

Task<> PieceAnimationController::Run(PieceAnimation state, CancelToken token)
{
    if (!Exists() || (_launched && state == Sit)) co_return;
    if (_showLog) Log::Error("Anim: {0} {1}{2}", NameOf(state), Owner().Loop().Time(), Owner().Name);
    if (state == Launch || (_currentAnimData && _currentAnimData->PlayFlow == PieceAnimPlayFlow::CancelAtNext))
        ForceCancel();
    if (state == Launch) _launched = true;
    _currentState = state;
    Ref<PieceAnimationData> data = Find(state);
    if (!data) co_return;

    if (_disableAnimInIdle)
    {
        CancelPrevious();
        SetActiveAnimRenderers(state != Hint && state != Selected, token).Forget();
    }
    _currentAnimData = data;
    int play = ++_plays;
    CancelSource onBoard(token, _life.Token());
    if (data->Director && data->Owner().IsActiveSelf()) co_await Show(*data, onBoard.Token());

    if (_currentAnimData && _currentAnimData->State == Idle)
    {
        if (!_disableAnimInIdle) co_return;
        CancelPrevious();
        SetActiveAnimRenderers(false, _cts.Token()).Forget();
    }
    else if (play == _plays && !_launched) Play(Idle, token).Forget();
}

Task<> PieceAnimationController::WaitForSignal(PieceAnimation state, CancelToken token)
{
    Ref<PieceAnimationData> data = Find(state);
    if (!data || !data->DynamicWaitTime) co_return;
    const FrameLoop& loop = Owner().Loop();
    CancelSource onBoard(token, _life.Token());
    co_await WaitUntil(
        [&, until = loop.Time() + data->MaxDynamicWaitTime] {
            return data->DynamicWaitCompleted || loop.Time() > until;
        },
        onBoard.Token());
    data->SetDynamicWaitCompleted();  // who waits again has waited long enough
}

// The animation's timeline runs on when the play is cancelled: only the next animation stops it.
Task<> PieceAnimationController::Show(PieceAnimationData& data, CancelToken token)
{
    FrameLoop& loop = Owner().Loop();
    if (data.DynamicWaitTime) co_await WaitForSignal(data.State, token);

    Motion run = data.Director->Play();
    if (data.ManualWaitTime) co_await Delay(data.WaitTimeMillisecond / 1000.0, token);
    else if (data.AfterPlayDynamicWaitTime)
        co_await WaitUntil(
            [&, until = loop.Time() + data.MaxAfterPlayDynamicWaitTime] {
                return data.AfterPlayDynamicWaitCompleted || loop.Time() > until;
            },
            token);
    else
    {
        auto hasEnded = [run] { return !run.IsRunning(); };
        co_await Wait(Waits::Until<decltype(hasEnded)>{hasEnded}, Moment::Motion, Ends::NextTime, token);
    }
}

void PieceAnimationController::ForceCancel()
{
    if (!_currentAnimData || !_currentAnimData->Director) return;
    Timeline& timeline = *_currentAnimData->Director;
    if (_currentAnimData->CancelBehaviour == PieceAnimCancelBehaviour::Complete) timeline.Complete();
    else timeline.Stop();
}

void PieceAnimationController::KillCurrent()
{
    if (_currentState != Idle) ForceCancel();
    _life.Cancel();
    _life.Renew();
    CancelPrevious();
    SetActiveAnimRenderers(true, {}).Forget();
    _currentAnimData = {};
    _currentState = Idle;
    _launched = false;
}

// ---- figures ----

void PieceAnimationController::CancelPrevious()
{
    _cts.Cancel();
    _cts.Renew();
}

// A figure must have been drawn before it rests.
Task<> PieceAnimationController::SetActiveAnimRenderers(bool on, CancelToken token)
{
    try
    {
        if (_pieceView && !on)
            co_await WaitWhile(
                [this] { return _pieceView && Owner().Loop().Time() - _pieceView->SpawnTime() <= 0.1; }, token);
    }
    catch (const Cancelled&)
    {}
    if (_pieceView && !token.IsCancelled()) _pieceView->SetActiveAnimRenderers(on);
}

// ---- waits of others ----

int PieceAnimationController::GetExternalDelay(PieceAnimation state) const
{
    PieceAnimationData* data = Find(state);
    return data ? data->ExternalWaitTimeMillisecond : 0;
}

Task<> PieceAnimationController::ExternalWait(PieceAnimation state, CancelToken token)
{
    if (!Find(state)) co_return;
    try
    {
        co_await Delay(GetExternalDelay(state) / 1000.0, token);
    }
    catch (const Cancelled&)
    {}
}

void PieceAnimationController::Fields(FieldList& f) { f.FIELDS(_disableAnimInIdle, _showLog); }
void PieceAnimationController::Actions(ActionList& a) { a("PlayAnim", &PieceAnimationController::PlayAnim); }
