#pragma once
#include "Engine/Scene/Scene.h"
#include <functional>

// Covers for the end of a game that brings its own, in place of the dialogs. Each needs a Group, which is
// neither seen nor touched until then.

class WinPanel : public Component
{
public:
    void OnWin();
    void Started() override;
};

class LostPanel : public Component
{
public:
    void OnLost(std::function<void()> retry);
    void OnRetry();  // hides it, and runs what OnLost was given
    void Started() override;

private:
    std::function<void()> _retry;
};
