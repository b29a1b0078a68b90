#pragma once
#include "Common/Tutorial/TutorialHighlight.h"

class Button;
class LoadingPanel;
class PlayerPrefsPro;
class UserWallet;
struct BoostersSettings;

// Points at the booster slots, once on this device: when the play dialog opens on the level that unlocks one of them.
class BoosterTutorial : public Component
{
public:
    void ForceClose();

    void Created() override;
    void Destroyed() override { ForceClose(); }
    void Fields(FieldList& f) override;

private:
    bool IsDue() const;
    Task<> ShowTutorial();

    std::vector<std::string> _boosters;
    Ref<SceneObject> _tutorialObject;
    Ref<Rectangle> _slots;  // stays lit, with the badges that jut out of them
    Ref<Button> _btnSkipTutorial;

    Service<const UserWallet> _wallet;
    Service<const BoostersSettings> _settings;
    Service<PlayerPrefsPro> _preferences;
    Service<TutorialHighlight::Factory> _highlights;
    Service<LoadingPanel> _loading;

    Ref<TutorialHighlight> _highlight;
};
