#include "Engine/Motion/Motions.h"
#include "Engine/Scene/Scene.h"

void Motions::Start()
{
    _loop.Every(FrameLoop::Hook::Motion, Life(), [this] { Advance(); });
}

Motion Motions::Play(std::shared_ptr<Motion::Run> run)
{
    run->Begun = _loop.Frame();
    _runs.push_back(run);
    return Motion(std::move(run));
}

void Motions::Advance()
{
    double game = _loop.Delta() * TimeScale, real = _loop.RealDelta();
    for (size_t i = 0, count = _runs.size(); i < count; ++i)  // a step may start others: they wait for the next frame
    {
        Motion::Run& run = *_runs[i];
        if (run.Begun != _loop.Frame()) run.Step(run.Unscaled ? real : game);
    }
    std::erase_if(_runs, [](auto& run) { return !run->IsRunning(); });
}

// By place: ending one may start others.
void Motions::KillAll()
{
    for (size_t i = 0, count = _runs.size(); i < count; ++i)
        if (!_runs[i]->Is(Motion::Run::Kind::Skeleton)) _runs[i]->Kill();
}

void Motions::KillOf(const SceneObject& target)
{
    for (size_t i = 0, count = _runs.size(); i < count; ++i)
        if (_runs[i]->IsOf(target) && !_runs[i]->Is(Motion::Run::Kind::Skeleton)) _runs[i]->Kill();
}

void Motions::CompleteOf(const SceneObject& target)
{
    for (size_t i = 0, count = _runs.size(); i < count; ++i)
        if (_runs[i]->IsOf(target) && !_runs[i]->Is(Motion::Run::Kind::Skeleton)) _runs[i]->Complete();
}
