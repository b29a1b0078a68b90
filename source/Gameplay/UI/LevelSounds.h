#pragma once
#include "Common/Level/LevelsData.h"
#include "Common/ShellMessages.h"
#include "Common/Sound/AudioPlayer.h"
#include "Engine/Data/Assets.h"
#include "Engine/Services/Topic.h"
#include "Gameplay/Core/Level/LevelTopics.h"
#include "Gameplay/Pieces/IngameSoundManager.h"

struct CurrentLevel;

// Sounds by what happens.
struct SoundsCollection
{
    SDictionary<SoundType, std::shared_ptr<const AudioPlayer>> Sounds;
    void Fields(auto& f) { f("_soundCollection", Sounds); }
};

// The sounds that the board's code asks for; a phase of the level without sounds of its own uses those of its start.
class IngameSoundManager : public Component, public IIngameSoundManager
{
public:
    void SetState(GameState state) override { _currentState = state; }
    void PlaySound(SoundType id) override;

    void Init(Topic<Core::OnReplayClicked>& onReplayClicked, Topic<Core::AfterMovePlay>& movePlayed);
    void Fields(FieldList& f) override { f("_soundCollection", _soundCollection); }

private:
    SDictionary<GameState, SoundsCollection> _soundCollection;
    GameState _currentState = GameState::Start;
};

// The loop under a level; the first level and those full of presents have a lively one.
class GameMusic : public Component
{
public:
    void Play();  // unless it plays already
    void Stop() { _handle.Stop(); }

    void Init(const CurrentLevel& currentLevel, const LevelsData& levelsData, Topic<GameOpened>& gameOpened,
        Topic<MenuOpened>& menuOpened);
    void Destroyed() override { Stop(); }
    void Fields(FieldList& f) override { f("_fastMusic", _fastMusic)("_slowMusic", _slowMusic); }

private:
    const CurrentLevel* _currentLevel = nullptr;
    const LevelsData* _levelsData = nullptr;
    std::shared_ptr<const AudioPlayer> _fastMusic, _slowMusic;
    AudioHandle _handle;
};
