#pragma once
#include "Board/Pieces/PieceId.h"
#include "Common/Menu/MenuMessages.h"
#include "Engine/Base/Ref.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Services/Topic.h"

#include <set>

class Assets;
class AudioPlayer;
class CoinSpawner;
class FlightTargets;
class GameRewardItem;
class LoadingPanel;
class Template;

// A template by the name that callers know it by.
struct ReferenceData
{
    std::string Name, Reference;

    void Fields(auto& f) { f("Name", Name)("Reference", Reference); }
};

// Shows rewards that the wallet holds already: flies them to their counters, or opens a chest with them. It grants
// nothing. A service of the menu; what a won level brought is shown by ResultRewards.
class GameRewardAnimations : public Component
{
public:
    // The chest of that name (assets/rewards/flights) with the prizes, until the last has flown. The caption is the
    // text "<captionKey>_Reward". It leaves the input blocker down.
    Task<> ShowChestDialog(std::string id, std::vector<BankItem> prizes, std::string captionKey = {});

    void StartCoinAnim(int coinNumber);                 // holds the coin counters back for a flight that follows later
    Task<> SpawnCoins(int count, CancelToken ct = {});  // from the middle of the screen, with "+count"
    Task<> SpawnCoins(int count, SceneObject& startPos, CancelToken ct = {});
    Task<> SpawnChestCoins(int count, bool showText, CancelToken ct = {});
    Task<> SpawnStars(int count, CancelToken ct = {});

    // So many items of a name fly one after another, from the middle of the screen or from that place; the first
    // carries the label and shows the factor.
    Task<> SpawnRewardItem(std::string itemName, int count, int labelCount, int factor = 1, CancelToken ct = {},
        std::string data = {}, std::optional<Vector3> from = {});
    Task<> SpawnBoosters(Core::BoosterType boosterType, int count, int labelCount, CancelToken ct = {});
    Task<> SpawnPowerUps(Core::PowerUpType powerUpType, int count, int labelCount, CancelToken ct = {});
    Task<> ShowRewardItem(std::string itemName) { return SpawnRewardItem(std::move(itemName), 1, 0, 1, Life()); }

    // A new item for the caller to prepare and fly. None, and a line in the log, when there is no such template.
    GameRewardItem* GetRewardItem(const std::string& id, SceneObject& parent);

    void SetChestPlace(SceneObject& dialogs) { _chestPlace = dialogs; }
    void Fields(FieldList& f) override;

private:
    using TemplateRef = std::shared_ptr<const Template>;

    TemplateRef GetRewardItemRef(const std::string& name) { return Find(_refDataList, "RewardItem", name); }
    TemplateRef GetChestItemRef(const std::string& name) { return Find(_chestDialogs, "ChestDialog", name); }
    TemplateRef Find(const std::vector<ReferenceData>& list, std::string_view kind, const std::string& name);

    Ref<CoinSpawner> _coins;
    AssetRef<AudioPlayer> _spawnSFX;
    std::vector<ReferenceData> _refDataList, _chestDialogs;

    Service<FlightTargets> _targets;
    Service<LoadingPanel> _loading;
    Service<Assets> _assets;

    Ref<SceneObject> _chestPlace;
    std::set<std::string> _reported;  // faults of the lists are logged once
};
