#pragma once
#include "Board/Pieces/PieceId.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Image.h"

class HudServices;

// A goal in a list: with its count, or with a tick or a cross.
class GoalItem : public Component
{
public:
    void SetItemData(Core::PieceId pieceId, int remainingCount, bool showCount);

    void Fields(FieldList& f) override { f.FIELDS(_imgGoalIcon, _objTick, _objCross, _txtCount); }

private:
    Ref<Image> _imgGoalIcon;
    Ref<SceneObject> _objTick, _objCross;
    Ref<Scrivo> _txtCount;
    Service<HudServices> _services;
};
