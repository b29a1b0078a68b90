#include "App/Gallery/FlightsPage.h"
#include "App/Gallery/Parts/Pieces/DiscoBoosterLaser.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/Template.h"
#include "MiniGames/Arcade/Movers/ObjectMover.h"
#include "MiniGames/Arcade/ObjectPooler.h"

void FlightsPage::Started()
{
    ShootBeams().Forget();
    SendClouds().Forget();
}

void FlightsPage::Fields(FieldList& f) { f.FIELDS(_laser, _disco, _targets, _clouds); }

Task<> FlightsPage::ShootBeams()
{
    std::vector<Vector3> targets;
    for (const Ref<SceneObject>& target : _targets) targets.push_back(target->Position());
    while (true)
    {
        SceneObject& laser = _laser->Copy(Owner().In(), *_disco);
        co_await laser.Get<DiscoBoosterLaser>().PlayLaser(_disco->Position(), targets, Life());
        co_await Delay(1, Life());
        laser.Destroy();  // and its beams with it
    }
}

// One passes by, the other goes there and back.
Task<> FlightsPage::SendClouds()
{
    constexpr float Outside = 7, Speed = 3;
    while (true)
    {
        auto next = [this](float height) -> ObjectMover& {
            auto& cloud = _clouds->GetObject(0).Get<ObjectMover>();
            cloud.Spawn(_clouds->Owner().Position() + Vector3{-Outside, height});
            return cloud;
        };
        next(0.8f).Move(Speed);
        next(-0.8f).Move(2, -Outside, Speed, 1);
        co_await Delay(4, Life());
    }
}
