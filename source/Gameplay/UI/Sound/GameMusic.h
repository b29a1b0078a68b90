#pragma once
#include "Common/Level/LevelsData.h"
#include "Common/ShellMessages.h"
#include "Common/Sound/AudioPlayer.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Services/Topic.h"

struct CurrentLevel;

// The loop under a level; the first level and bonus levels have a lively one.
class GameMusic : public Component
{
public:
    void Play();  // unless it plays already
    void Stop() { _handle.Stop(); }

    void Created() override;
    void Destroyed() override { Stop(); }
    void Fields(FieldList& f) override { f.FIELDS(_fastMusic, _slowMusic); }

private:
    AssetRef<AudioPlayer> _fastMusic, _slowMusic;
    Service<const CurrentLevel> _currentLevel;
    Service<const LevelsData> _levelsData;
    Service<Topic<GameOpened>> _gameOpened;
    Service<Topic<MenuOpened>> _menuOpened;
    AudioHandle _handle;
};
