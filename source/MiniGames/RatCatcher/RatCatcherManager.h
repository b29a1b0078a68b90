#pragma once
#include "Engine/Draw/Pictures/Picture.h"
#include "Engine/Motion/Motion.h"
#include "Engine/Scene/Scene.h"

class AudioPlayer;
class Image;
class MiniGameFrame;
class Random;
class Rat;
class ScoreLine;

// One rat at a time looks out of the cheese and has to be tapped in time. It is played for its score alone.
class RatCatcherManager : public Component
{
public:
    static constexpr double SecondsPerRat = 3;

    int Score() const { return _score; }
    bool IsLost() const { return _lost; }
    void RatCatched();

    void Started() override { StartRun().Forget(); }
    void Fields(FieldList& f) override;

private:
    Task<> StartRun();
    void NextRat();
    void OnLost();

    std::vector<Ref<Rat>> _rats;
    AssetRef<AudioPlayer> _lostSound;
    Ref<ScoreLine> _text;
    Ref<Image> _timer;
    PictureRef _lostPicture;

    Service<MiniGameFrame> _frame;
    Service<Random> _random;
    Ref<Rat> _currentRat;
    Motion _progress;
    int _score = 0;
    bool _lost = false;
};
