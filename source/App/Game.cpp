#include "App/Game.h"
#include "App/Project.h"
#include "Engine/Services/AppEvents.h"

Game::Game(const Launch& launch) : _project(Scope::Open(_loop, ComposeProject, launch))
{
    if (launch.Begin) launch.Begin(*_project);
}

void Game::Quit()
{
    if (!_project) return;
    constexpr double FrameTime = 1.0 / 60, Patience = 2;
    Task<> quitting = AnnounceQuitting(*_project);
    for (double waited = 0; waited < Patience && quitting.Status() == TaskStatus::Pending; waited += FrameTime)
        Step(FrameTime);
    _project.reset();
}
