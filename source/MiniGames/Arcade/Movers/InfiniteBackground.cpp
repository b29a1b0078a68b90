#include "MiniGames/Arcade/Movers/InfiniteBackground.h"
#include "Engine/Draw/Sprite.h"
#include "Engine/Motion/Fields.h"
#include "Engine/Motion/Tween.h"
#include "MiniGames/Arcade/Movers/FlappyEvents.h"

void InfiniteBackground::Fields(FieldList& f)
{
    f.FIELDS(Speed, Items);
    f("Ease", Curve);
}

void InfiniteBackground::Started()
{
    FlappyEvents& events = FlappyEvents::Above(*this);
    events.OnStartAction.Subscribe(Life(), [this](auto) { Begin(); });
    events.OnSpeedUp.Subscribe(Life(), [this](float factor) { SetTimeScale(factor); });
    events.OnLostAction.Subscribe(Life(), [this](auto) { SetTimeScale(0); });
    events.OnRetryAction.Subscribe(Life(), [this](auto) { SetTimeScale(1); });
}

void InfiniteBackground::Begin()
{
    if (Items.empty()) return;
    _endX = Items.back()->Extent().Min.X;
    MoveLead(Items.size() - 1);
}

void InfiniteBackground::MoveLead(size_t lead)
{
    _lead = lead;
    _motion.Kill();
    _motion = Move(Items[lead]->Owner(), {-1, 0}, Speed,
        {.Curve = Curve, .Loops = -1, .Loop = LoopKind::Onwards, .Relative = true, .BySpeed = true});
    _motion.SetSpeed(_timeScale);
    _motion.OnStep([this] {
        LayOutFollowers();
        if (Items[_lead]->Owner().Position().X <= _endX) MoveLead((_lead + 1) % Items.size());
    });
}

void InfiniteBackground::LayOutFollowers()
{
    Vector3 place = Items[_lead]->Owner().Position();
    for (size_t i = 1; i < Items.size(); ++i)
    {
        const Sprite& follower = *Items[(_lead + i) % Items.size()];
        place.X += follower.Extent().Size().X;
        follower.Owner().SetPosition(place);
    }
}

void InfiniteBackground::SetTimeScale(float scale)
{
    _timeScale = scale;
    _motion.SetSpeed(scale);
}
