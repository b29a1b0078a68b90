#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Base/Vector.h"
#include "Engine/Scene/Component.h"
#include "Engine/Tasks/Task.h"

#include <optional>

class AudioPlayer;
class FlightTargets;
class Language;
class Scrivo;
class Template;
class Timeline;

// Swarms of coins and stars that scatter, fly to their counter and raise it one by one.
class CoinSpawner : public Component
{
public:
    struct CoinFlight
    {
        int Amount = 0;
        bool IsFromChest = false, ShowsText = false;
        std::optional<Vector3> From = {};  // none: where the coin's template stands
    };

    // Ends after a second, or two with the text; the counter follows the wallet again when the last coin has landed.
    Task<> SpawnCoins(CoinFlight flight, CancelToken ct);
    Task<> SpawnStars(int count, CancelToken ct);

    int CoinsFor(int amount) const;  // how many fly: they grow with the number of digits

    void Fields(FieldList& f) override;

private:
    struct Swarm
    {
        AssetRef<Template> Of;
        std::string Id, Target;
        int Count = 0, Amount = 0;  // the last to land brings what cannot be divided
        double Gap = 0;             // seconds; each gap is longer than the one before by this much
        std::optional<Vector3> From = {};
        int Landed = 0, Brought = 0;
    };

    Task<> CountCoins(std::shared_ptr<Swarm> swarm, CancelToken ct);
    Task<> FlyStars(int count, CancelToken ct);
    Task<> SpawnObjects(std::shared_ptr<Swarm> swarm, CancelToken ct);
    Task<> FlyOne(std::shared_ptr<Swarm> swarm, CancelToken ct);
    void Land(Swarm& swarm, SceneObject* target);

    AssetRef<Template> _coinTemplate, _chestCoinTemplate, _starTemplate;
    AssetRef<AudioPlayer> _spawnSFX, _landSFX, _coinCollectSFX, _starCollectSFX;
    Ref<SceneObject> _spawnParent;
    Ref<Scrivo> _coinCountText;
    Ref<Timeline> _coinCountAnim;  // the text comes, rises and fades
    int _coinSpawnCount = 10;      // coins for each power of ten
    double _spawnDelay = 0.015, _scatterTime = 0.1;
    float _randomPosOffset = 1;  // radius of the scatter, in units of the canvas

    Service<FlightTargets> _targets;
    Service<Language> _language;
};
