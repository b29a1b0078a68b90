#pragma once
#include "Engine/Motion/Tween.h"

// Turns a place in seconds into a share of the way, with loops and curve. What it does with it is up to the class.
class TweenRun : public Motion::Run
{
public:
    TweenRun(const Object& target, double seconds, const MotionOptions& options);

protected:
    virtual void Draw(double share) = 0;           // 0 start, 1 end; beyond both for some curves and loops
    virtual double Distance() const { return 0; }  // of the whole way, for motions by speed
    void Begin() override;

    MotionOptions _options;

private:
    void Show(double place) override;
    double _seconds;
};

// Starts it with the service of the target's scope, or leaves it to the hand of its owner.
Motion Play(const Object& target, std::shared_ptr<TweenRun> run, const MotionOptions& options);
