#pragma once
#include "Board/Level/LevelTopics.h"
#include "Common/ShellMessages.h"
#include "Common/Sound/AudioVolumeSettings.h"
#include "Common/Tutorial/TutorialHighlight.h"
#include "Engine/Data/Assets.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Toggle.h"
#include "Engine/Motion/Timeline.h"
#include "Gameplay/Visual/GridView.h"

// The button with the cog, and what it opens: music, sound, and the way out of the level.
class SettingsPopOut : public Component
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    void BtnSettingsClicked();
    Task<> BtnCloseSettingsClicked();
    Task<> BtnCloseGameClicked();
    void Mute(const std::string& mixerKey, bool isMuted)
    {
        _audioSettings->SetVolume(mixerKey, isMuted ? 0 : 1, 0, true);
    }

    Ref<Button> _btnSettings, _btnCloseGame;
    Ref<SceneObject> _objSettingsPanel;
    Ref<Timeline> _settingSequencer;
    Ref<SceneObject> _highlightPlace;  // behind the panel, before all else
    AssetRef<Template> _highlightTemplate;
    Ref<Toggle> _toggleMusic, _toggleSound;  // on: muted
    Service<AudioVolumeSettings> _audioSettings;
    Service<Topic<Core::NeedQuitPanel>> _needQuitPub;
    Service<Topic<Core::GridViewLoaded>> _gridViewLoaded;
    Service<Topic<MenuOpened>> _menuOpened;
    Ref<GridView> _gridView;
    Ref<TutorialHighlight> _highlight;  // while it is open
};
