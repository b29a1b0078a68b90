#pragma once
#include "Engine/Motion/Motion.h"
#include "Engine/Services/Scope.h"

class SceneObject;

// Moves everything that runs, once a frame.
class Motions : public Object, public IStart
{
public:
    explicit Motions(FrameLoop& loop) : _loop(loop) {}
    void Start() override;

    double TimeScale = 1;
    Motion Play(std::shared_ptr<Motion::Run> run);  // moves from the next frame on
    void KillAll();                                 // tweens and timelines; skeletons live on
    void KillOf(const SceneObject& target);
    void CompleteOf(const SceneObject& target);
    uint32_t NextSeed() { return _seed += 7919; }  // no two shakes are alike

private:
    void Advance();

    FrameLoop& _loop;
    uint32_t _seed = 0;
    std::vector<std::shared_ptr<Motion::Run>> _runs;
};
