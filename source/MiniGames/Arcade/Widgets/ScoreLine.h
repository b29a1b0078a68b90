#pragma once
#include "Engine/Motion/Motion.h"
#include "Engine/Scene/Scene.h"

class DynamicTexts;
class Scrivo;

// The score or the round at the top of a game, hidden until it is first shown. See mini-games/score-line.
class ScoreLine : public Component
{
public:
    void Show(int score);
    int Shown() const { return _score; }
    void Fields(FieldList& f) override;

private:
    std::string _textKey = "MiniGameScore";
    Ref<SceneObject> _plate;
    Ref<Scrivo> _label;
    Service<const DynamicTexts> _texts;
    Motion _pop;
    int _score = 0;
};
