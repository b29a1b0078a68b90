#include "Meta/Rewards/FlightTargets.h"

#include "Common/Menu/Widgets/Bump.h"
#include "Engine/Base/Log.h"
#include "Engine/Data/Random.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Tasks/Groups.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Utility/CatmullRomCurve.h"

static SceneObject* FindLastShown(SceneObject& from, std::string_view name)
{
    if (!from.IsActive()) return nullptr;
    for (auto child = from.Children().rbegin(); child != from.Children().rend(); ++child)
        if (SceneObject* found = FindLastShown(**child, name)) return found;
    return from.Name == name ? &from : nullptr;
}

FlightTargets::FlightTargets()
{
    // It may change while they are on their way, such as by what another device spends.
    _walletUpdates->Subscribe(Life(), [this](const DoneWalletUpdate&) {
        if (_coinsDue > 0) TellCounters(BankId::Coin, _coinsDue);
        if (_gemsDue > 0) TellCounters(BankId::Gem, _gemsDue);
    });
}

SceneObject* FlightTargets::Find(std::string_view name) const { return FindLastShown(_tree->Root(), name); }

Vector2 FlightTargets::Scatter(float radius) const
{
    const float angle = Radians(_random->Next(0.0f, 360.0f));
    return Vector2{std::cos(angle), std::sin(angle)} * (radius * std::sqrt(_random->Unit()));
}

void FlightTargets::Start(std::string id, int64_t amount)
{
    if (id != BankId::Coin) return Publish({RewardFlight::Phase::Start, std::move(id), amount});
    _coinsDue = std::max(_coinsDue, _coinsFlying + amount);  // they may be part of what was announced before
    TellCounters(BankId::Coin, _coinsDue);
}

void FlightTargets::Arrive(std::string id, int64_t amount, SceneObject* target)
{
    if (id == BankId::Coin)
    {
        _coinsFlying -= amount;
        _coinsDue -= amount;
    }
    if (id == BankId::Gem) _gemsDue = std::max<int64_t>(0, _gemsDue - amount);
    _lastArrival = Memory()->Loop().Time();
    if (target) Bump::Play(*target);
    Publish({RewardFlight::Phase::Arrive, std::move(id), amount, nullptr, target ? target->Name : ""});
}

Task<> FlightTargets::LetLand() const
{
    constexpr double TimeToLand = 0.35;
    co_await DelayIfAny(_lastArrival + TimeToLand - Memory()->Loop().Time(), Life());
}

Task<> FlightTargets::End(std::string id)
{
    if (id == BankId::Coin)
    {
        _coinsDue = _coinsFlying;
        TellCounters(BankId::Coin, _coinsDue);
        return {};
    }
    std::vector<Task<>> counting;
    Publish({RewardFlight::Phase::End, std::move(id), 0, &counting});
    return counting.empty() ? Task<>() : All(std::move(counting));
}

void FlightTargets::Announce(int64_t coins, int64_t gems, int64_t heartMinutes)
{
    const bool isWhole = ++_announcements == 1;
    if (isWhole && gems > 0)
    {
        _gemsDue = gems;
        TellCounters(BankId::Gem, _gemsDue);
    }
    if (heartMinutes > 0) TellCounters(BankId::InfiniteHeart, heartMinutes);
    if (coins > 0) Start(BankId::Coin, coins);
}

void FlightTargets::EndAnnouncement()
{
    if (--_announcements > 0) return;
    End(BankId::Coin).Forget();
    _gemsDue = 0;
    TellCounters(BankId::Gem, _gemsDue);
    TellCounters(BankId::InfiniteHeart, 0);
}

void FlightTargets::LaunchCoins(int64_t amount)
{
    _coinsFlying += amount;
    _coinsDue = std::max(_coinsDue, _coinsFlying);
    TellCounters(BankId::Coin, _coinsDue);
}

void FlightTargets::EndCoinFlight(int64_t lost)
{
    _coinsFlying -= lost;
    _coinsDue -= lost;
    TellCounters(BankId::Coin, _coinsDue);
}

void FlightTargets::TellCounters(const char* id, int64_t due)
{
    using enum RewardFlight::Phase;
    Publish({due > 0 ? Start : End, id, due});
}

// One faulty counter must not keep the others held back.
void FlightTargets::Publish(const RewardFlight& flight)
{
    try
    {
        if (Exists()) _flights->Publish(flight);
    }
    catch (const std::exception& error)
    {
        Log::Exception(error, "counting the reward " + flight.Id);
    }
}

void FlyAlongCurve(SceneObject& object, Vector3 end, bool bottomCurve, double seconds, float finalScale)
{
    constexpr float CurveFactor = 3.5f;
    const Vector3 middle = CatmullRomCurve::GetMiddlePoint(object.Position(), end, bottomCurve, CurveFactor);
    Follow(object, {middle, end}, seconds, {.Curve = InOutSine});
    Scale(object, finalScale, 0.2, {.Delay = seconds * 0.5});
}
