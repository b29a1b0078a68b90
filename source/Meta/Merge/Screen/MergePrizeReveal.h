#pragma once
#include "Common/Menu/Latest.h"
#include "Common/Progress/Area.h"
#include "Engine/Scene/Component.h"
#include "Engine/Services/Topic.h"
#include "Engine/Tasks/Task.h"
#include "Framework/Bank/BankItem.h"

class Assets;
class AudioPlayer;
class EpisodeSkinPoint;
class IBankApi;
class MergeGridData;
class MergeParent;
class Random;
class Skeleton;
class Template;
class WalletCounter;
struct NeedMergeItem;
struct NeedTileUnlock;
struct NeedTrailItem;

// The scene above the merge board, dressed with the episode's claimed prizes, and the lights that carry a new prize to
// its place. Gems are paid before their light sets out, so that closing the screen cannot lose them.
class MergePrizeReveal : public Component
{
public:
    void SetEpisode(const Area* episode);  // ends the reveals of the last one
    void SetBoard(Ref<MergeParent> board) { _board = std::move(board); }
    Task<> ShowSkin(MergePrize prize);  // one that has just been claimed
    Task<> ShowMergeAdPrize(int gemCount, Vector3 start);

    void Destroyed() override { _visit.Cancel(); }
    void Fields(FieldList& f) override;

private:
    void SetBackAnim();
    void SetSkins();
    Task<> RevealSkin(std::string skin);
    Task<> RevealTiles(std::vector<Vector2Int> tiles);
    Task<> GiveGems(std::string pointsName, BankItemsDTO gems, Vector3 start);
    void ChangeAttachmentColor(const std::string& skin, float share);
    std::vector<SceneObject*> PointsOf(const std::string& name) const;
    Task<> PlayTrailParticle(Vector3 start, std::vector<Vector3> targets);

    Ref<Skeleton> _backAnim;
    Ref<SceneObject> _prizePointParent, _particleStartTrans, _burstParent;
    Ref<WalletCounter> _gemCounter;
    AssetRef<Template> _starParticle;
    AssetRef<AudioPlayer> _moveEndSFX;

    Service<Assets> _assets;
    Service<Random> _random;
    Service<IBankApi> _bank;
    Service<MergeGridData> _mergeGridData;
    Service<Topic<NeedTrailItem>> _needTrail;
    Service<Topic<NeedTileUnlock>> _needTileUnlock;
    Service<Topic<NeedMergeItem>> _needMergeItem;

    const Area* _episode = nullptr;
    Ref<MergeParent> _board;
    Ref<EpisodeSkinPoint> _episodeSkinPoint;
    Latest _visit;
    CancelToken _visitToken;  // ends when another episode is shown
    int _gemLights = 0;       // on their way: the counter waits for them
};
