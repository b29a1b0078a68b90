#pragma once
#include "Common/Menu/MenuMessages.h"
#include "Engine/Base/Object.h"
#include "Engine/Base/Vector.h"
#include "Engine/Services/Service.h"
#include "Engine/Services/Topic.h"

class Random;
class SceneObject;
class SceneTree;
struct DoneWalletUpdate;

// Finds what rewards fly to, and tells their counters how the flights go. A service of the menu.
class FlightTargets : public Object
{
public:
    FlightTargets();

    SceneObject* Find(std::string_view name) const;  // the last shown object of that name; none when there is none
    Vector2 Scatter(float radius) const;             // any point of such a circle

    void Start(std::string id, int64_t amount);
    void Arrive(std::string id, int64_t amount, SceneObject* target);  // and bumps the target
    Task<> LetLand() const;      // until one has seen the last reward land: a dialog that opened now would cover it
    Task<> End(std::string id);  // the counters are released inside the call; ends when they have played their part

    // Prizes may be announced before they fly. The coin counters are released when the last coin has landed.
    void Announce(int64_t coins, int64_t gems, int64_t heartMinutes);  // PrizesToCome does both
    void EndAnnouncement();
    void LaunchCoins(int64_t amount);
    void EndCoinFlight(int64_t lost);  // with what was cut off
    bool AreCoinsFlying() const { return _coinsFlying > 0; }

private:
    void Publish(const RewardFlight& flight);
    void TellCounters(const char* id, int64_t due);

    Service<SceneTree> _tree;
    Service<Random> _random;
    Service<Topic<RewardFlight>> _flights;
    Service<Topic<DoneWalletUpdate>> _walletUpdates;
    int64_t _coinsFlying = 0;
    int64_t _coinsDue = 0, _gemsDue = 0;  // flying or announced: the counters leave them out
    int _announcements = 0;               // one may be part of another
    double _lastArrival = -1;             // game seconds
};

// Sends the object along a bent path to where the target stands now, and shrinks it from half the way on.
void FlyAlongCurve(SceneObject& object, Vector3 end, bool bottomCurve, double seconds, float finalScale);
