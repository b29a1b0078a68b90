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

    void Init(const UserWallet& wallet, const BoostersSettings& settings, PlayerPrefsPro& preferences,
        TutorialHighlight::Factory& highlights, LoadingPanel& loading);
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
    Ref<TutorialHighlight> _highlight;

    const UserWallet* _wallet = nullptr;
    const BoostersSettings* _settings = nullptr;
    PlayerPrefsPro* _preferences = nullptr;
    TutorialHighlight::Factory* _highlights = nullptr;
    LoadingPanel* _loading = nullptr;
};
