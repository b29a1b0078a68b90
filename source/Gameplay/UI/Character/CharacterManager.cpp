#include "Gameplay/UI/Character/CharacterManager.h"
#include "Gameplay/Visual/GridView.h"

void CharacterManager::Created()
{
    _beforeMove->Subscribe(Life(), [this](const auto& move) { OnMoveUpdate(move); });
    _replay->Subscribe(Life(), [this](const auto&) { Initialize(); });
    if (_levelData)
        _levelData->Subscribe(Life(), [this](const auto& loaded) { _isBonusLevel = loaded.LevelData.BonusLevel; });
    if (_gridViewLoaded)
        _gridViewLoaded->Subscribe(Life(), [this](const auto& loaded) { _gridView = loaded.GridView; });
    if (_gameOpened) _gameOpened->Subscribe(Life(), [this](const auto&) { Initialize(); });
}

void CharacterManager::Initialize()
{
    Log::Info("Char Manager Inited");
    _charState = CharAnimState::Happy;
    Play(CharacterAnimation::Start).Forget();
}

void CharacterManager::OnMoveUpdate(const Core::BeforeMovePlay& move)
{
    constexpr int FewMoves = 3;
    if (move.GridResult->IsGameEnded) return;
    const CharAnimState mood =
        move.MoveCount() <= FewMoves && !_isBonusLevel ? CharAnimState::Nervous : CharAnimState::Happy;
    if (std::exchange(_charState, mood) == mood || _animState == CharacterAnimation::BuyExtraMove) return;
    Play(IsNervous() ? CharacterAnimation::Nervous : CharacterAnimation::Idle).Forget();
}

bool CharacterManager::Ignores(CharacterAnimation request) const
{
    using enum CharacterAnimation;
    auto isBigCheer = [](CharacterAnimation state) { return state == BombRocket || state == DiscoDisco; };
    if (_animState == BuyExtraMove || _animState == SupperHappy) return true;
    if (isBigCheer(_animState) && isBigCheer(request)) return true;

    const bool hasOtherCares = IsNervous() || (_gridView && _gridView->IsGameEnded());
    return hasOtherCares && (request == Happy || isBigCheer(request));
}

Task<> CharacterManager::SetAnimState(CharacterAnimation state) { return Ignores(state) ? Task<>() : Play(state); }

void CharacterManager::PlaySeabirdAnim(int index)
{
    if (auto* skeleton = Owner().Find<Skeleton>()) skeleton->At("seabirdgift").Attachment = std::to_string(index);
    SetAnimState(CharacterAnimation::Seabird).Forget();
}

Task<> CharacterManager::Play(CharacterAnimation state)
{
    _chain.Cancel();
    _chain.Renew();
    return PlayAnimState(state, _chain.Token());
}

Task<> CharacterManager::PlayAnimState(CharacterAnimation state, CancelToken token)
{
    _animState = state;
    const AnimationReferenceData* row = _charAnimData->GetAnimationReferenceData(state);
    if (!row) co_return Log::Error("Char Anim State Not Found: {0}", state);
    const std::string* clip = row->GetAnimationReference(*_random);
    if (!clip) co_return Log::Error("Char Anim Ref Not Found: {0}", state);
    auto* skeleton = Owner().Find<Skeleton>();
    if (!skeleton) co_return;

    skeleton->Play(*clip, row->Loop);
    try
    {
        co_await Delay(row->GetDuration(*_random), token);
    }
    catch (const Cancelled&)  // another state has taken over; who waited for this one goes on
    {
        co_return;
    }
    if (row->NextState != CharacterAnimation::None) PlayAnimState(row->NextState, token).Forget();
}
