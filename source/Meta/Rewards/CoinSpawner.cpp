#include "Meta/Rewards/CoinSpawner.h"

#include "Common/Menu/RewardTargets.h"
#include "Common/Sound/AudioPlayer.h"
#include "Common/Text/Language.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Data/Assets.h"
#include "Engine/Motion/Timeline.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Scene/Template.h"
#include "Engine/Tasks/Groups.h"
#include "Framework/Bank/BankIds.h"
#include "Meta/Rewards/CoinTemplate.h"
#include "Meta/Rewards/FlightTargets.h"

int CoinSpawner::CoinsFor(int amount) const
{
    return amount > 1 ? int(std::ceil(std::log10(float(amount)) * float(_coinSpawnCount))) : 0;
}

Task<> CoinSpawner::SpawnCoins(CoinFlight flight, CancelToken ct)
{
    const CancelSource running(ct, Life());
    const int coins = CoinsFor(flight.Amount);
    const Swarm swarm{flight.IsFromChest ? _chestCoinTemplate : _coinTemplate, BankId::Coin, RewardTarget::Coins, coins,
        std::max(0, flight.Amount), _spawnDelay / std::max(1, coins), flight.From};
    CountCoins(std::make_shared<Swarm>(swarm), ct).Forget();

    if (flight.ShowsText)
    {
        _coinCountText->SetText("+" + _language->Number(flight.Amount));
        Vector3 place = _coinCountAnim->Owner().Position();
        if (flight.From) place.X = flight.From->X;
        _coinCountText->Owner().SetPosition(place);
        _coinCountAnim->Play();
    }
    co_await Delay(flight.ShowsText ? 2 : 1, running.Token());
}

Task<> CoinSpawner::CountCoins(std::shared_ptr<Swarm> swarm, CancelToken ct)
{
    const CancelSource running(ct, Life());
    _targets->LaunchCoins(swarm->Amount);
    const Task<> flying = SpawnObjects(swarm, running.Token());
    const bool hasLanded = co_await flying.Ended() == TaskStatus::Succeeded;
    if (hasLanded && swarm->Count > 0 && _coinCollectSFX) _coinCollectSFX->PlayForget();
    _targets->EndCoinFlight(swarm->Amount - swarm->Brought);
    co_await flying;
}

Task<> CoinSpawner::SpawnStars(int count, CancelToken ct)
{
    const CancelSource running(ct, Life());
    _targets->Start(BankId::CurrentStar, count);
    const Task<> flight = FlyStars(count, running.Token());
    co_await flight.Ended();
    _targets->End(BankId::CurrentStar).Forget();
    co_await flight;
}

Task<> CoinSpawner::FlyStars(int count, CancelToken ct)
{
    const Swarm swarm{_starTemplate, BankId::CurrentStar, RewardTarget::StarChest, count, count, 2 * _spawnDelay};
    const Task<> flying = SpawnObjects(std::make_shared<Swarm>(swarm), ct);
    co_await Delay(0.8, ct);
    if (_starCollectSFX) _starCollectSFX->PlayForget();
    co_await flying;
    co_await Delay(0.2, ct);
}

Task<> CoinSpawner::SpawnObjects(std::shared_ptr<Swarm> swarm, CancelToken ct)
{
    std::vector<Task<>> flights;
    for (int i = 0; i < swarm->Count; ++i)
    {
        ct.ThrowIfCancelled();
        if (_spawnSFX) _spawnSFX->PlayForget();
        flights.push_back(FlyOne(swarm, ct));
        co_await Delay(swarm->Gap * i, ct);
    }
    co_await All(std::move(flights));
}

Task<> CoinSpawner::FlyOne(std::shared_ptr<Swarm> swarm, CancelToken ct)
{
    const Ref<CoinTemplate> clone = swarm->Of->Copy(Owner().In(), *_spawnParent).Get<CoinTemplate>();
    clone->Owner().SetIndex(0);  // drawn behind the coins that left earlier
    if (swarm->From) clone->SetTemplatePos(*swarm->From);

    const Ref<SceneObject> target = _targets->Find(swarm->Target);
    clone->SetTargetPos(target ? target->Position() : clone->Coin().Position());
    if (swarm->Count > 1)
        LocalMove(
            clone->Coin(), _targets->Scatter(_randomPosOffset), _scatterTime, {.Curve = OutCubic, .Relative = true});

    const Motion motion = clone->AnimController->Play();
    co_await motion.KillWith(ct).Done();
    if (clone) clone->Owner().Destroy();
    ct.ThrowIfCancelled();
    Land(*swarm, target.Get());
}

void CoinSpawner::Land(Swarm& swarm, SceneObject* target)
{
    const int share = ++swarm.Landed == swarm.Count ? swarm.Amount - swarm.Brought : swarm.Amount / swarm.Count;
    swarm.Brought += share;
    if (_landSFX) _landSFX->PlayForget();
    _targets->Arrive(swarm.Id, share, target);
}

void CoinSpawner::Fields(FieldList& f)
{
    f.FIELDS(_coinTemplate, _chestCoinTemplate, _starTemplate, _spawnSFX, _landSFX, _coinCollectSFX, _starCollectSFX,
        _spawnParent, _coinCountText, _coinCountAnim, _coinSpawnCount, _spawnDelay, _scatterTime);
    f("randomPosOffset", _randomPosOffset);
}
