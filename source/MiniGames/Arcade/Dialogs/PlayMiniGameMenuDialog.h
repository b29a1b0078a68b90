#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Menu/Doors.h"

class DynamicTexts;
class MiniGameVisit;
class MiniGamesCollection;
class Scrivo;

// The game that the player's level offers: play it, or skip it and go on to the level.
class PlayMiniGameMenuDialog : public AnimatedUIAsync<PlayMiniGameMenuDialog>
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Task<> Btn_Skip_Click();

    Ref<Scrivo> _txtTitle, _txtDesc;
    Ref<Button> _btnPlay, _btnSkipPlay;
    Ref<SceneObject> _thumbnailParent;

    Service<MiniGameVisit> _visit;
    Service<MiniGamesCollection> _collection;
    Service<const DynamicTexts> _texts;
    Service<PlayDoor> _playDialog;
};
