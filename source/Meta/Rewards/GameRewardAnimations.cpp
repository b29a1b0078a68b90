#include "Meta/Rewards/GameRewardAnimations.h"

#include "Common/Scenes/LoadingPanel.h"
#include "Common/Sound/AudioPlayer.h"
#include "Engine/Base/Log.h"
#include "Engine/Tasks/Groups.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/Bank/BankIds.h"
#include "Meta/Rewards/Chest/TournamentChestDialog.h"
#include "Meta/Rewards/CoinSpawner.h"
#include "Meta/Rewards/Items/GameRewardItem.h"
#include "Meta/Rewards/PrizesToCome.h"

Task<> GameRewardAnimations::ShowChestDialog(std::string id, std::vector<BankItem> prizes, std::string captionKey)
{
    const PrizesToCome prizesToCome(*_targets, prizes);
    Ref<TournamentChestDialog> chest;
    {
        TouchBlock block(_loading);
        co_await WaitWhile([this] { return _loading->IsActive(); }, Life());
        co_await _targets->LetLand();
        const TemplateRef from = GetChestItemRef(id);
        if (!from) co_return;
        chest = from->Copy(Owner().In(), *_chestPlace).Get<TournamentChestDialog>();
    }
    if (!captionKey.empty()) chest->SetRewardTextKey(captionKey);

    const TouchPass pass(_loading);  // the player opens it, also within a longer sequence
    const Task<> run = chest->SetDialogData(std::move(prizes));
    co_await run.Ended();
    if (chest) chest->Dispose();
    co_await run;
}

void GameRewardAnimations::StartCoinAnim(int coinNumber) { _targets->Start(BankId::Coin, coinNumber); }

Task<> GameRewardAnimations::SpawnCoins(int count, CancelToken ct)
{
    return _coins->SpawnCoins({.Amount = count, .ShowsText = true}, ct);
}

Task<> GameRewardAnimations::SpawnCoins(int count, SceneObject& startPos, CancelToken ct)
{
    return _coins->SpawnCoins({.Amount = count, .From = startPos.Position()}, ct);
}

Task<> GameRewardAnimations::SpawnChestCoins(int count, bool showText, CancelToken ct)
{
    return _coins->SpawnCoins({.Amount = count, .IsFromChest = true, .ShowsText = showText}, ct);
}

Task<> GameRewardAnimations::SpawnStars(int count, CancelToken ct) { return _coins->SpawnStars(count, ct); }

Task<> GameRewardAnimations::SpawnRewardItem(std::string itemName, int count, int labelCount, int factor,
    CancelToken ct, std::string data, std::optional<Vector3> from)
{
    if (itemName == BankId::Coin)
        co_return co_await _coins->SpawnCoins({.Amount = count, .ShowsText = true, .From = from}, ct);

    const CancelSource running(ct, Life());
    std::vector<Task<>> flights;
    for (int i = 0; i < count; ++i)
    {
        running.Token().ThrowIfCancelled();
        GameRewardItem* item = GetRewardItem(itemName, Owner());
        if (!item) break;

        if (_spawnSFX) _spawnSFX->PlayForget();
        item->Owner().SetIndex(0);  // behind the first, which carries the label
        if (from) item->Owner().SetPosition(*from);
        item->SetItemData(data);
        item->PrePlay();
        if (i == 0) item->Prepare(-1, labelCount, factor, *this);
        flights.push_back(item->Fly(ct));
        co_await Delay(0.1, running.Token());
    }
    co_await All(std::move(flights));
}

Task<> GameRewardAnimations::SpawnBoosters(Core::BoosterType boosterType, int count, int labelCount, CancelToken ct)
{
    return SpawnRewardItem(NameOf(boosterType), count, labelCount, 1, ct);
}

Task<> GameRewardAnimations::SpawnPowerUps(Core::PowerUpType powerUpType, int count, int labelCount, CancelToken ct)
{
    return SpawnRewardItem(NameOf(powerUpType) + "PowerUp", count, labelCount, 1, ct);
}

GameRewardItem* GameRewardAnimations::GetRewardItem(const std::string& id, SceneObject& parent)
{
    const TemplateRef from = GetRewardItemRef(id);
    if (!from || !from->Root().Find<GameRewardItem>()) return nullptr;

    auto& item = from->Copy(Owner().In(), parent).Get<GameRewardItem>();
    item.SetId(id);
    return &item;
}

GameRewardAnimations::TemplateRef GameRewardAnimations::Find(
    const std::vector<ReferenceData>& list, std::string_view kind, const std::string& name)
{
    std::string fault = Format("Cannot find {0} with name: {1}", kind, name);
    try
    {
        const auto row = std::find_if(list.begin(), list.end(), [&](const auto& one) { return one.Name == name; });
        if (row != list.end() && !row->Reference.empty()) return _assets->Load<Template>(row->Reference);
    }
    catch (const std::exception& error)
    {
        fault += Format(" ({0})", error.what());
    }
    if (_reported.insert(fault).second) Log::Error(fault);
    return nullptr;
}

void GameRewardAnimations::Fields(FieldList& f) { f.FIELDS(_coins, _spawnSFX, _refDataList, _chestDialogs); }
