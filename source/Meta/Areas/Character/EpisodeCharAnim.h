#pragma once
#include "Common/Menu/MenuMessages.h"
#include "Common/Progress/EpisodeCharAnimData.h"
#include "Engine/Scene/Scene.h"

class AreaLogic;
class AreasCollection;
class Assets;
class Button;
class Skeleton;
class UserWallet;

// The character of an episode. It sleeps until the episode is reached; then it idles, does something else now and then,
// and reacts to taps and to eggs laid on the merge board.
class EpisodeCharAnim : public Component
{
public:
    enum class AnimState : uint8_t { Idle, OtherIdle, Interact, Use, Lock };

    void OnEpisodeChanged(const ChangeMergeEpisode& episode);
    void OnAddMergeItem(const AddMergeItem& item);
    void PlayInteractAnim() { React(AnimState::Interact); }
    void PlayUseAnim() { React(AnimState::Use); }

    void Created() override;
    void Destroyed() override { _cts.Cancel(); }
    void Fields(FieldList& f) override;

private:
    void React(AnimState reaction);
    void Begin(AnimState state);
    Task<> PlayAnim(CancelToken token);
    const EpisodeCharAnimData::AnimData& PickAnimation() const;

    Ref<SceneObject> _characterObj, _lockObj;  // the lock stands in for an episode without a character
    Ref<Button> _btnInteract;                  // optional
    Ref<Skeleton> _skeleton;
    bool _subEvent = true;  // the character is in the merge screen and follows its messages

    Service<AreasCollection> _areasCollection;
    Service<const AreaLogic> _areaLogic;
    Service<UserWallet> _userWallet;
    Service<Assets> _assets;
    Service<Random> _random;
    Service<Topic<ChangeMergeEpisode>> _episodeChanges;
    Service<Topic<AddMergeItem>> _addedItems;

    std::shared_ptr<const EpisodeCharAnimData> _animData;
    AnimState _animState = AnimState::Idle;
    CancelSource _cts;
};
