#include "Gameplay/UI/Sound/IngameSoundManager.h"

void IngameSoundManager::Created()
{
    _onReplayClicked->Subscribe(Life(), [this](const Core::OnReplayClicked&) { SetState(GameState::Start); });
    _movePlayed->Subscribe(Life(), [this](const Core::AfterMovePlay& move) {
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
