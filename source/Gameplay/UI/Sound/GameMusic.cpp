#include "Gameplay/UI/Sound/GameMusic.h"
#include "Common/Level/CurrentLevel.h"

void GameMusic::Created()
{
    _gameOpened->Subscribe(Life(), [this](const GameOpened&) { Play(); });
    _menuOpened->Subscribe(Life(), [this](const MenuOpened&) { Stop(); });
}

void GameMusic::Play()
{
    if (_handle.IsPlaying()) return;
    const auto& music =
        _currentLevel->Level == 0 || _levelsData->IsBonusLevel(_currentLevel->Level) ? _fastMusic : _slowMusic;
    if (music) _handle = music->Play();
}
