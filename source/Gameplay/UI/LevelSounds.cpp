#include "Gameplay/UI/LevelSounds.h"
#include "Common/Level/CurrentLevel.h"

void IngameSoundManager::Init(Topic<Core::OnReplayClicked>& onReplayClicked, Topic<Core::AfterMovePlay>& movePlayed)
{
    onReplayClicked.Subscribe(Life(), [this](const Core::OnReplayClicked&) { SetState(GameState::Start); });
    movePlayed.Subscribe(Life(), [this](const Core::AfterMovePlay& move) {
        if (move.RemainingMove() == 0) SetState(GameState::End);
    });
}

void IngameSoundManager::PlaySound(SoundType id)
{
    auto phase = _soundCollection.find(_currentState);
    if (phase == _soundCollection.end()) phase = _soundCollection.find(GameState::Start);
    if (phase == _soundCollection.end()) return;
    auto sound = phase->second.Sounds.find(id);
    if (sound != phase->second.Sounds.end() && sound->second) sound->second->PlayForget();
}

void GameMusic::Init(const CurrentLevel& currentLevel, const LevelsData& levelsData, Topic<GameOpened>& gameOpened,
    Topic<MenuOpened>& menuOpened)
{
    _currentLevel = &currentLevel;
    _levelsData = &levelsData;
    gameOpened.Subscribe(Life(), [this](const GameOpened&) { Play(); });
    menuOpened.Subscribe(Life(), [this](const MenuOpened&) { Stop(); });
}

void GameMusic::Play()
{
    if (_handle.IsPlaying()) return;
    const auto& music =
        _currentLevel->Level == 0 || _levelsData->IsBonusLevel(_currentLevel->Level) ? _fastMusic : _slowMusic;
    if (music) _handle = music->Play();
}
