#include "Meta/Merge/Screen/MergePrizeReveal.h"

#include "Common/Menu/Widgets/WalletCounter.h"
#include "Common/Progress/EpisodeCharAnimData.h"
#include "Common/Sound/AudioPlayer.h"
#include "Engine/Motion/Skeleton.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Scene/Template.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Storage/MergeGridData.h"
#include "Gameplay/Merge/MergeMessages.h"
#include "Gameplay/Merge/MergeParent.h"
#include "Meta/Areas/Character/EpisodeSkinPoint.h"

void MergePrizeReveal::SetEpisode(const Area* episode)
{
    _visitToken = _visit.Begin();
    _episode = episode;
    if (const Ref<EpisodeSkinPoint> old = std::exchange(_episodeSkinPoint, {})) old->Owner().Destroy();
    _backAnim->Owner().SetActive(episode != nullptr);
    if (!episode) return;

    if (SceneObject* points = episode->MergePrizePoint.InstantiateAsset(Owner().In(), *_prizePointParent))
        _episodeSkinPoint = points->Get<EpisodeSkinPoint>();
    SetBackAnim();
    SetSkins();
}

void MergePrizeReveal::SetBackAnim()
{
    const auto animData = _episode->AnimData.GetAsset<EpisodeCharAnimData>(*_assets);
    _backAnim->SetSkin({});
    _backAnim->SetData(animData->BackSkeletonData);
    _backAnim->Play(animData->BackAnim.GetRandomAnim(*_random), true);
}

void MergePrizeReveal::SetSkins()
{
    std::vector<std::string> skins;
    int claimed = _mergeGridData->GetClaimedMergePrizeCount(_episode->Id);
    for (const MergePrize& prize : _episode->MergePrizeList)
        if (claimed-- > 0 && prize.PrizeType == PrizeType::Skin) skins.push_back(prize.SlotName);
    _backAnim->SetSkin(skins);
}

Task<> MergePrizeReveal::ShowSkin(MergePrize prize)
{
    constexpr int PrizeGems = 5;
    switch (prize.PrizeType)
    {
    case PrizeType::Skin: return RevealSkin(prize.SlotName);
    case PrizeType::GridTile: return RevealTiles(prize.TilesPos);
    case PrizeType::Gem: break;
    }
    BankItemsDTO gems(BankItem{BankId::Gem, PrizeGems});
    return GiveGems(prize.SlotName, gems.RecordedIn(*_mergeGridData), _particleStartTrans->Position());
}

Task<> MergePrizeReveal::ShowMergeAdPrize(int gemCount, Vector3 start)
{
    return GiveGems(BankId::Gem, BankItem{BankId::Gem, gemCount}, start);
}

static std::vector<Vector3> PlacesOf(const std::vector<SceneObject*>& points)
{
    std::vector<Vector3> places;
    for (const SceneObject* point : points) places.push_back(point->Position());
    return places;
}

Task<> MergePrizeReveal::RevealSkin(std::string skin)
{
    constexpr double FadeSeconds = 0.5;
    const CancelToken visit = _visitToken;
    SetSkins();
    ChangeAttachmentColor(skin, 0);
    co_await PlayTrailParticle(_particleStartTrans->Position(), PlacesOf(PointsOf(skin)));

    Animate(*this, 0, 1, FadeSeconds, [this, skin, visit](float share) {
        if (!visit.IsCancelled()) ChangeAttachmentColor(skin, share);
    });
}

Task<> MergePrizeReveal::RevealTiles(std::vector<Vector2Int> tiles)
{
    std::vector<Vector3> targets;
    for (Vector2Int tile : tiles) targets.push_back(_board->PositionOf(tile));
    co_await PlayTrailParticle(_particleStartTrans->Position(), std::move(targets));
    _needTileUnlock->Publish({std::move(tiles), _episode->Id});
}

Task<> MergePrizeReveal::GiveGems(std::string pointsName, BankItemsDTO gems, Vector3 start)
{
    const std::vector<SceneObject*> points = PointsOf(pointsName);
    if (points.empty()) co_return;
    if (_gemLights++ == 0) _gemCounter->HoldBack(0);
    _bank->Source(gems).Forget();

    const Ref<SceneObject> target = *points.front();
    const Task<> light = PlayTrailParticle(start, PlacesOf(points));
    co_await light.Ended();
    if (--_gemLights == 0 && _gemCounter) _gemCounter->Release();
    co_await light;
    _needMergeItem->Publish({.ItemId = BankId::Gem, .Count = gems.Items.front().Value, .Target = target});
}

void MergePrizeReveal::ChangeAttachmentColor(const std::string& skin, float share)
{
    for (const std::string& slot : _backAnim->SlotsOf(skin)) _backAnim->At(slot).Tint = {1, 1, 1, share};
}

std::vector<SceneObject*> MergePrizeReveal::PointsOf(const std::string& name) const
{
    const std::vector<SceneObject*>* points = _episodeSkinPoint ? _episodeSkinPoint->GetSkinPoints(name) : nullptr;
    return points ? *points : std::vector<SceneObject*>();
}

Task<> MergePrizeReveal::PlayTrailParticle(Vector3 start, std::vector<Vector3> targets)
{
    constexpr double FlightSeconds = 0.5, BurstSeconds = 1;
    for (Vector3 target : targets) _needTrail->Publish({start, target});
    co_await Delay(FlightSeconds, _visitToken);

    for (Vector3 target : targets)
    {
        SceneObject& burst = _starParticle->Copy(Owner().In(), *_burstParent);
        burst.SetPosition(target);
        burst.Destroy(BurstSeconds);
    }
    if (_moveEndSFX) _moveEndSFX->PlayForget();
}

void MergePrizeReveal::Fields(FieldList& f)
{
    f.FIELDS(_backAnim, _prizePointParent, _particleStartTrans, _gemCounter, _starParticle, _burstParent, _moveEndSFX);
}
