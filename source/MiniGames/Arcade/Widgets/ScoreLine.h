#pragma once
#include "Engine/Motion/Motion.h"
#include "Engine/Scene/Scene.h"

class DynamicTexts;

// The score at the top of a game, empty until it is first shown. See mini-games/score-line.
class ScoreLine : public Component
{
public:
    void Show(int score);
    void Init(const DynamicTexts& texts) { _texts = &texts; }

private:
    const DynamicTexts* _texts = nullptr;
    Motion _pop;
};
