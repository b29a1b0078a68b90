#include "MiniGames/Arcade/Movers/TweenHandler.h"
#include "Engine/Motion/Tween.h"

void TweenHandler::MoveSpeedBase(SceneObject& object, float direction, float speed, float timeScale, Ease ease)
{
    _motion.Kill();
    _objectToMove = object;
    _motion = Move(object, {direction, 0}, speed,
        {.Curve = ease, .Loops = -1, .Loop = LoopKind::Onwards, .Only = Axes::X, .Relative = true, .BySpeed = true});
    _motion.OnStep([this] { CheckReach(); });
    UpdateTimeScale(timeScale);
}

void TweenHandler::AddActionOnPosition(Vector3 pos, std::function<void()> callback)
{
    _actionOnPositions.push_back({pos, std::move(callback)});
}

void TweenHandler::UpdateTimeScale(float scale) { _motion.SetSpeed(scale); }

void TweenHandler::Dispose()
{
    _motion.Kill();
    _actionOnPositions.clear();
}

void TweenHandler::CheckReach()
{
    for (size_t i = 0; i < _actionOnPositions.size(); ++i)  // by index: a callback may add marks or drop them all
    {
        ActionOnPosition& action = _actionOnPositions[i];
        if (action.IsSent || _objectToMove->Position().X >= action.Pos.X) continue;
        action.IsSent = true;
        if (const auto callback = std::move(action.Callback)) callback();
    }
}
