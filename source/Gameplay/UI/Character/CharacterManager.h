#pragma once
#include "Board/Level/LevelTopics.h"
#include "Common/ShellMessages.h"
#include "Engine/Motion/Skeleton.h"
#include "Engine/Services/Topic.h"
#include "Gameplay/UI/Character/CharacterAnimData.h"

// The figure beside the board, which lives through a level with the player. This decides which state begins and which
// requests are ignored; its table says how a state looks and what follows it. Stands on the object of its skeleton.
class CharacterManager : public Component, public ICharacterManager
{
public:
    enum class CharAnimState : uint8_t { Happy, Nervous };

    bool IsNervous() const override { return _charState == CharAnimState::Nervous; }
    CharacterAnimation AnimState() const { return _animState; }  // the one begun last
    Task<> SetAnimState(CharacterAnimation state) override;      // ends with that state
    void PlaySeabirdAnim(int index);                             // it shows 1, 2 or 3 gifts

    void Created() override;
    void Started() override { Initialize(); }
    void Destroyed() override { _chain.Cancel(); }
    void Fields(FieldList& f) override { f.FIELDS(_charAnimData); }

private:
    void Initialize();
    void OnMoveUpdate(const Core::BeforeMovePlay& move);
    bool Ignores(CharacterAnimation request) const;
    Task<> Play(CharacterAnimation state);
    Task<> PlayAnimState(CharacterAnimation state, CancelToken token);

    AssetRef<CharacterAnimData> _charAnimData;

    Service<Random> _random;
    Service<Topic<Core::BeforeMovePlay>> _beforeMove;
    Service<Topic<Core::OnReplayClicked>> _replay;
    OptionalService<Topic<Core::LevelDataLoaded>> _levelData;
    OptionalService<Topic<Core::GridViewLoaded>> _gridViewLoaded;
    OptionalService<Topic<GameOpened>> _gameOpened;

    Ref<GridView> _gridView;
    bool _isBonusLevel = false;

    CharAnimState _charState = CharAnimState::Happy;
    CharacterAnimation _animState = CharacterAnimation::Start;
    CancelSource _chain;  // of the states that follow one another now
};
