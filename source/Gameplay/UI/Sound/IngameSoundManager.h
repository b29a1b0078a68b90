#pragma once
#include "Board/Level/LevelTopics.h"
#include "Common/Sound/AudioPlayer.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Services/Topic.h"
#include "Framework/SDictionary.h"
#include "Gameplay/Pieces/IIngameSoundManager.h"

// Sounds by what happens.
struct SoundsCollection
{
    SDictionary<SoundType, AssetRef<AudioPlayer>> Sounds;
    void Fields(auto& f) { f("_soundCollection", Sounds); }
};

// The sounds that the board's code asks for; a phase of the level without sounds of its own uses those of its start.
class IngameSoundManager : public Component, public IIngameSoundManager
{
public:
    void SetState(GameState state) override { _currentState = state; }
    void PlaySound(SoundType id) override;

    void Created() override;
    void Fields(FieldList& f) override { f.FIELDS(_soundCollection); }

private:
    SDictionary<GameState, SoundsCollection> _soundCollection;
    Service<Topic<Core::OnReplayClicked>> _onReplayClicked;
    Service<Topic<Core::AfterMovePlay>> _movePlayed;
    GameState _currentState = GameState::Start;
};
