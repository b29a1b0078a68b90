#pragma once
#include "Engine/Interface/Image.h"

class AudioPlayer;
class BaseBoard;
class MiniGameIntro;
class Random;

// Three of nine cards show the same picture; when they are found, new cards are dealt. No score, no loss and no end.
class SelectThree : public Component
{
public:
    void BtnClicked(int id);

    void Created() override;
    void Started() override;
    void Fields(FieldList& f) override;

private:
    void NextTurn();

    Ref<BaseBoard> _cards;  // each with a Picture and the marks Correct and Wrong
    std::vector<PictureRef> _sprites;
    Ref<MiniGameIntro> _intro;
    AssetRef<AudioPlayer> _correctSound, _wrongSound, _turnSound;

    Service<Random> _random;
    std::vector<int> _correctIds;  // the cards that are still to be found
};
