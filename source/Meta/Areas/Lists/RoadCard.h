#pragma once
#include "Engine/Scene/Scene.h"
#include "Meta/Areas/EpisodeRoad.h"

class AddressableLoader;
class Button;
class SceneView;
class Scrivo;

// What the cards of episodes and of areas share: a scene, a number, a name, a button and the look of their state.
class RoadCard : public Component
{
public:
    void SetItemData(std::string areaId, int no, int currentNo);  // the id of an episode or an area, and two indices

    void Created() override;
    void Fields(FieldList& f) override;

protected:
    virtual void SetItemDataInternal() = 0;  // also when the language changes
    virtual Task<> BtnViewAreaClicked() = 0;
    void ShowScene(const AddressableLoader& open, const AddressableLoader& locked);

    Ref<Scrivo> _txtAreaName, _txtAreaNo;
    std::string _areaId;
    int _no = 0;

private:
    Ref<SceneView> _imgBackground;
    Ref<Button> _btnViewArea;
    Ref<SceneObject> _finishedObj, _currentObj, _lockedObj;
    RoadState _state = RoadState::Locked;
};
