#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Engine/Draw/Pictures/Picture.h"

class DynamicTexts;
class Image;
class MiniGameVisit;
class Scrivo;

// The end of a game that is played for no prize, with a sentence (a key) and a picture of the game. Both of its buttons
// lead back to the menu.
class MiniGameWinDialog : public AnimatedUIAsync<std::string, PictureRef, MiniGameWinDialog>
{
public:
    void CloseAnimated() override;  // the close button
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Ref<Button> _button;
    Ref<Scrivo> _txtContent;
    Ref<Image> _icon;

    std::string _content = Given();
    PictureRef _picture = Given();
    Service<MiniGameVisit> _visit;
    Service<const DynamicTexts> _texts;
};

// Ends such a game, after a moment in which the player sees what went wrong.
Task<> PlayWinDialog(Component& game, std::string content, PictureRef picture);
