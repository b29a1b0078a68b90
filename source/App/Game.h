#pragma once
#include "App/Launch.h"
#include "Engine/Services/Scope.h"

// The running program, moved frame by frame: by a window, by headless play or by a measurement.
class Game
{
public:
    explicit Game(const Launch& launch);
    ~Game() { Quit(); }

    void Step(double seconds);
    void Quit();  // what must be finished first gets two seconds
    void WaitForServerWallet();
    Scope& Project() { return *_project; }
    FrameLoop& Loop() { return _loop; }

private:
    void Boot(const Launch& launch);
    void BeginLoaded(const Launch& launch);
    void LoadPlayer(const Launch& launch);

    FrameLoop _loop;
    OwnedScope _project;
    bool _movesClock;  // a clock that was set stands still by itself
};
