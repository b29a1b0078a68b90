#pragma once
#include "Engine/Scene/Scene.h"

class Image;
class Scrivo;
class Timeline;
class ZestlePassPrize;

// One row of the ladder: the step's number on its piece of the line, the free prize and the pass's.
class ZestlePassStepItem : public Component
{
public:
    void SetItemData(int index, int lastSeenIndex, int currentIndex);  // as the player last saw it
    void ShowPrizes();

    // For the dialog's replay.
    Task<> ShowLineIn();  // the marker of the current step appears
    Task<> ShowLineOut();
    Task<> ShowProgress(double seconds);  // the line fills, then the prizes can be claimed

    void Fields(FieldList& f) override;

private:
    Ref<ZestlePassPrize> _normalPrize, _zestlePrize;
    Ref<Scrivo> _txtStep;
    Ref<Image> _line;
    Ref<SceneObject> _currentItemObj, _passedObj;
    Ref<Timeline> _lineAnim;  // takes the marker away
    int _index = 0;
    bool _isPassed = false;
};
