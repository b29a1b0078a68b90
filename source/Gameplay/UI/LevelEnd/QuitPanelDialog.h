#pragma once
#include "Board/Level/LevelTopics.h"
#include "Common/Dialogs/AnimatedUI.h"
#include "Engine/Interface/Image.h"
#include "Gameplay/UI/LevelEnd/ReplayDialog.h"

class HudServices;
class Scrivo;

// Asks whether the player really wants to leave the level.
class QuitPanelDialog : public AnimatedUIAsync<QuitPanelDialog>
{
public:
    void Started() override;
    void Fields(FieldList& f) override;

private:
    Task<> OnQuitClicked();

    Ref<Button> _quit, _stay;
    Ref<Scrivo> _txtLoss;
    Ref<Image> _imgLoss;
    PictureRef _free;                  // takes the place of the broken heart when none is lost
    Ref<Timeline> _panelSwitcherAnim;  // to the warning that a gift will be lost
    Ref<Image> _imgSeabirdGift;
    std::vector<PictureRef> _seabirdGiftSprites;  // by its step
    Service<HudServices> _services;
    Service<Topic<Core::UserQuit>> _userQuitPub;
    Service<ReplayDialog::Factory> _replayFactory;
    bool _panelSwitched = false;
};
