#pragma once
#include "Engine/Scene/Scene.h"

class BaseBoard;
class RewardIcon;
class Scrivo;
struct EventMissionDef;

// One level of an event in its list: number, what it takes, and its prizes or the mark that it is passed.
class MadnessItem : public Component
{
public:
    void SetItemData(int index, int currentIndex, const EventMissionDef& mission, bool isLast);
    void Fields(FieldList& f) override;

private:
    Ref<Scrivo> _txtNo, _txtCount;
    Ref<SceneObject> _currentPanel, _donePanel, _lineParent;
    Ref<RewardIcon> _token;
    Ref<BaseBoard> _prizes, _severalPrizes;  // a single prize has room for its amount beside it
};
