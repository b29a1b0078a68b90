#pragma once
#include "Engine/Motion/Motion.h"
#include "Engine/Scene/Scene.h"

struct ActionOnPosition
{
    Vector3 Pos;  // only its x counts
    std::function<void()> Callback;
    bool IsSent = false;
};

// Carries an object sideways without end, and calls back as it passes marks on its way to the left.
// It is a member of one of the object's components.
class TweenHandler
{
public:
    TweenHandler() = default;
    TweenHandler(const TweenHandler&) = delete;
    ~TweenHandler() { Dispose(); }

    void MoveSpeedBase(SceneObject& object, float direction, float speed, float timeScale, Ease ease);
    void AddActionOnPosition(Vector3 pos, std::function<void()> callback);  // it may call Dispose
    void UpdateTimeScale(float scale);
    void Stop() { _motion.Kill(); }
    void CheckReach();  // for an object that something else carries on after Stop
    void Dispose();     // stops the object and forgets the marks

private:
    Ref<SceneObject> _objectToMove;
    Motion _motion;
    std::vector<ActionOnPosition> _actionOnPositions;
};
