#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Engine/Draw/Pictures/Picture.h"

class DynamicTexts;
class Image;
class MiniGameVisit;
class ScoreLine;
class Scrivo;

// The end of a game that is played for no prize. Both of its buttons lead back to the menu.
class MiniGameWinDialog : public AnimatedUIAsync<MiniGameWinDialog>
{
public:
    struct Params
    {
        std::string Content;   // the key of a sentence
        PictureRef Picture;    // above it
        Ref<ScoreLine> Score;  // of the game, which may still count
    };

    void CloseAnimated() override;  // the close button
    void Created() override;
    void Update() override;
    void Fields(FieldList& f) override;

private:
    Ref<Button> _button;
    Ref<Scrivo> _txtScore, _txtContent;
    Ref<Image> _icon;

    const Params _params = Given();
    Service<MiniGameVisit> _visit;
    Service<const DynamicTexts> _texts;
};

// Ends such a game, after a moment in which the player sees what went wrong.
Task<> PlayWinDialog(Component& game, MiniGameWinDialog::Params params);
