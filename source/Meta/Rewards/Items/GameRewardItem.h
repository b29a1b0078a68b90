#pragma once
#include "Common/Dialogs/Spawnable.h"

class GameRewardAnimations;
class RewardIcon;

// A small view that carries one reward to its counter. It lives for one flight: SetId, SetItemData, PrePlay, Prepare,
// Play, PostPlay, Dispose.
class GameRewardItem : public SpawnableComponent
{
public:
    const std::string& ItemId() const { return _itemId; }
    void SetId(std::string id);  // the name it was asked for by, which chooses its picture

    // The scatter's scale (below 0: the template's), the amount on its label, and how often that was multiplied.
    virtual void Prepare(float /*circleFactor*/, int /*count*/, int /*factor*/, GameRewardAnimations&) {}
    virtual void SetItemData(const std::string& /*data*/) {}
    virtual void PrePlay() {}
    virtual Task<> Play(CancelToken ct, Ref<SceneObject> targetOverride) = 0;
    virtual Task<> PostPlay(CancelToken) { return {}; }  // the landing

    // Plays it, and ends with the play; the landing and the disposal follow by themselves.
    Task<> Fly(CancelToken ct = {}, Ref<SceneObject> targetOverride = {});

    void Fields(FieldList& f) override;

protected:
    RewardIcon* Icon() const;

private:
    Task<> Land(Task<> play, CancelToken ct);

    std::string _itemId;
    Ref<RewardIcon> _icon;  // none: the template shows a picture of its own
};
