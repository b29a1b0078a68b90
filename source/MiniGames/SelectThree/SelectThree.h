#pragma once
#include "Engine/Interface/Image.h"
#include "Engine/Motion/Motion.h"
#include "MiniGames/Arcade/Development/MiniGameDefault.h"

class AudioPlayer;
class BaseBoard;
class Random;
class Template;

// Three of nine cards show the same picture; when they are found, new cards are dealt. No score, no loss and no end.
class SelectThree : public MiniGameDefault
{
public:
    void BtnClicked(int id);

    void Start() override;
    void Retry() override { NextTurn(); }
    void Fields(FieldList& f) override;

private:
    void NextTurn();

    AssetRef<Template> _table;  // with a board of cards, each with a Picture and the marks Correct and Wrong
    std::vector<PictureRef> _sprites;
    AssetRef<AudioPlayer> _correctSound, _wrongSound, _turnSound;

    Service<Random> _random;
    Ref<BaseBoard> _cards;
    Motion _effect;
    std::vector<int> _correctIds;  // the cards that are still to be found
};
