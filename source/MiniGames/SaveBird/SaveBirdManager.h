#pragma once
#include "Engine/Draw/Pictures/Picture.h"
#include "Engine/Scene/Scene.h"
#include <deque>

class AudioPlayer;
class MiniGameFrame;
class Random;
class SaveBirdItem;
class ScoreLine;
class Template;

// Chicks fall from a tree until the basket misses one. It is played for its score alone.
class SaveBirdManager : public Component
{
public:
    bool IsLost() const { return _lost; }
    int Score() const { return _score; }

    void BackToPool(SaveBirdItem& bird);  // it was caught, which counts even after the loss
    void OnLost();

    void Started() override { DropBirds().Forget(); }
    void Fields(FieldList& f) override;

private:
    Task<> DropBirds();
    SaveBirdItem& TakeBird();

    AssetRef<Template> _bird;
    AssetRef<AudioPlayer> _lostSound;
    Ref<ScoreLine> _text;
    PictureRef _lostPicture;

    Service<MiniGameFrame> _frame;
    Service<Random> _random;
    std::deque<Ref<SaveBirdItem>> _pool;
    int _score = 0;
    bool _lost = false;
};
