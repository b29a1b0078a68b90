#pragma once

#include "Common/Menu/MenuMessages.h"
#include "Engine/Base/Object.h"
#include "Engine/Base/Vector.h"
#include "Engine/Services/Topic.h"

class Random;
class SceneObject;
class SceneTree;

// Finds what rewards fly to, and tells their counters how the flights go. A service of the menu.
class FlightTargets : public Object
{
public:
    FlightTargets(SceneTree& tree, Random& random, Topic<RewardFlight>& flights)
        : _tree(tree), _random(random), _flights(flights)
    {}

    SceneObject* Find(std::string_view name) const;  // the last shown object of that name; none when there is none
    Vector2 Scatter(float radius) const;             // any point of such a circle

    void Start(std::string id, int64_t amount);
    void Arrive(std::string id, int64_t amount, SceneObject* target);  // and bumps the target
    Task<> End(std::string id);  // the counters are released inside the call; ends when they have played their part

    // While one chest's coins fly, the counters go on leaving out those that the next chest will bring.
    void SetAsideCoins(int64_t amount) { _coinsSetAside = amount; }
    bool AreCoinsUnderWay() const { return _areCoinsUnderWay; }  // between their Start and their End

private:
    void Publish(const RewardFlight& flight);

    SceneTree& _tree;
    Random& _random;
    Topic<RewardFlight>& _flights;
    int64_t _coinsSetAside = 0;
    bool _areCoinsUnderWay = false;
};

// Sends the object along a bent path to where the target stands now, and shrinks it from half the way on.
void FlyAlongCurve(SceneObject& object, Vector3 end, bool bottomCurve, double seconds, float finalScale);
