#pragma once
#include "Engine/Draw/Pictures/Picture.h"
#include "Engine/Interface/PointerEvents.h"
#include "Engine/Motion/Motion.h"
#include "Engine/Scene/Scene.h"

class DynamicTexts;
class FlappyPlayer;
class Image;
class Rectangle;
class Scrivo;

// The counters of a flight and its pause button. A press anywhere else is a flap.
class FlappyUI : public Component, public IPointerDown
{
public:
    double CollectAnimationTime = 0.5;  // seconds
    Vector3 GetCoinPos() const { return _coinIconPos->Position(); }
    Vector3 GetBoosterPos() const { return _boosterIconPos->Position(); }

    void ResetUI();
    void ShowScore(int score);
    void ShowMetres(int metres);
    void ShowBooster(PictureRef icon);
    void CountBoosters(int from, int to);
    void ShowPauseButton(bool shown);  // slides, also while time stands still

    void Created() override;
    void PointerDown(PointerEvent&) override;
    void Fields(FieldList& f) override;

private:
    void ShowBoosters(int minutes);

    Ref<FlappyPlayer> _player;
    Ref<SceneObject> _coinIconPos, _boosterIconPos;
    Ref<Scrivo> _txtCoin, _txtEgg, _txtMeter;
    Ref<Image> _boosterIcon;
    Ref<Rectangle> _settingButton;

    Service<const DynamicTexts> _texts;
    Vector2 _settingButtonPos;
    Motion _slide, _counting, _pop;
};
