#pragma once
#include "Engine/Scene/Scene.h"

class BaseBoard;
class RowSnap;

// A scrolling column of RoadCards that opens on the current one.
class RoadList : public Component
{
public:
    void Show(const std::vector<std::string>& ids, int currentNo);
    void Fields(FieldList& f) override;

private:
    Ref<RowSnap> _vss;
    Ref<BaseBoard> _cards;
    Ref<SceneObject> _lastCard;  // stays below the others; optional
};
