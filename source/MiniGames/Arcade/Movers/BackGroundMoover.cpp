#include "MiniGames/Arcade/Movers/BackGroundMoover.h"
#include "Engine/Draw/Sprite.h"
#include "Engine/Motion/Fields.h"
#include "Engine/Motion/Tween.h"
#include "MiniGames/Arcade/Movers/FlappyEvents.h"

static bool LiesBetween(Vector2 point, Vector2 a, Vector2 b)
{
    const auto dot = [](Vector2 u, Vector2 v) { return u.X * v.X + u.Y * v.Y; };
    return dot(b - a, point - b) < 0 && dot(a - b, point - a) < 0;
}

void BackGroundMoover::Fields(FieldList& f)
{
    f("tr", _tiles)("start", _start)("end", _end)("Offset", _offset)("speed", _speed)("ease", _ease);
}

void BackGroundMoover::Started()
{
    _spacing = Need(Owner().FindInChildren<Sprite>(), "a sprite of " + Owner().Name).Extent().Size().X / 2;
    _motions.resize(_tiles.size());
    FlappyEvents::Above(*this).OnStartAction.Subscribe(Life(), [this](auto) {
        for (size_t i = 0; i < _tiles.size(); ++i) StartTile(i);
    });
}

void BackGroundMoover::StartTile(size_t index)
{
    _motions[index].Kill();
    _motions[index] = Move(*_tiles[index], _offset, _speed,
        {.Curve = _ease, .Loops = -1, .Loop = LoopKind::Onwards, .Relative = true, .BySpeed = true});
    _motions[index].KillWith(Life()).OnStep([this, index] { RecycleIfPast(index); });
}

void BackGroundMoover::RecycleIfPast(size_t index)
{
    if (!LiesBetween(_end, _tiles[index]->Position(), _start)) return;
    const SceneObject& previous = *_tiles[(index + _tiles.size() - 1) % _tiles.size()];
    _tiles[index]->SetPosition(previous.Position() + Vector3(_spacing, 0));
    StartTile(index);
}
