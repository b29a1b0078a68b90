#include "Meta/Areas/Character/EpisodeCharAnim.h"

#include "Common/Progress/AreaLogic.h"
#include "Engine/Interface/Button.h"
#include "Engine/Motion/Skeleton.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Meta/Areas/EpisodeRoad.h"

void EpisodeCharAnim::Created()
{
    if (_btnInteract) _btnInteract->AddListener([this] { PlayInteractAnim(); }, Life());
    if (!_subEvent) return;
    _episodeChanges->Subscribe(Life(), [this](const ChangeMergeEpisode& episode) { OnEpisodeChanged(episode); });
    _addedItems->Subscribe(Life(), [this](const AddMergeItem& item) { OnAddMergeItem(item); });
}

void EpisodeCharAnim::OnEpisodeChanged(const ChangeMergeEpisode& episode)
{
    const Area* area = _areasCollection->Item(episode.Index);
    const bool hasCharacter = area && !area->ComingSoon;
    _characterObj->SetActive(hasCharacter);
    _lockObj->SetActive(!hasCharacter);
    if (!hasCharacter) return;

    _animData = _assets->Load<EpisodeCharAnimData>(area->AnimData.Path());
    _skeleton->SetData(_animData->SkeletonData);
    const int unlockLevel = LevelsOfEpisode(*_areaLogic->TasksEventDef(), episode.Index).First - 1;
    Begin((*_userWallet)[BankId::Level] < unlockLevel ? AnimState::Lock : AnimState::Idle);
}

void EpisodeCharAnim::OnAddMergeItem(const AddMergeItem& item)
{
    if (!item.BulkAdd) PlayUseAnim();
}

void EpisodeCharAnim::React(AnimState reaction)
{
    if (_animData && _animState != reaction) Begin(reaction);
}

void EpisodeCharAnim::Begin(AnimState state)
{
    _cts.Cancel();
    _cts.Renew();
    _animState = state;
    PlayAnim(_cts.Token()).Forget();
}

Task<> EpisodeCharAnim::PlayAnim(CancelToken token)
{
    while (true)
    {
        const EpisodeCharAnimData::AnimData& animation = PickAnimation();
        if (!animation.ReferenceAssets.empty()) _skeleton->Play(animation.GetRandomAnim(*_random), animation.Loop);
        if (_animState == AnimState::Lock) co_return;

        co_await Delay(_random->Next(animation.DurationRange.X, animation.DurationRange.Y), token);
        _animState = _animState == AnimState::Idle ? AnimState::OtherIdle : AnimState::Idle;
    }
}

const EpisodeCharAnimData::AnimData& EpisodeCharAnim::PickAnimation() const
{
    switch (_animState)
    {
    case AnimState::Interact: return _animData->InteractAnim;
    case AnimState::Use: return _animData->UseAnim;
    case AnimState::Lock: return _animData->LockAnim;
    case AnimState::OtherIdle:
        if (!_animData->OtherIdleAnim.empty()) return _random->Pick(_animData->OtherIdleAnim);
        break;
    case AnimState::Idle: break;
    }
    return _animData->IdleAnim;
}

void EpisodeCharAnim::Fields(FieldList& f) { f.FIELDS(_characterObj, _lockObj, _btnInteract, _skeleton, _subEvent); }
