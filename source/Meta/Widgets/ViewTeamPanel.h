#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"

#include <functional>

class Button;
class Rectangle;
class Screen;
class ScrollView;

// The small pop-up beside a tapped row, with one button that leads to the row's player or team.
class ViewTeamPanel : public Component
{
public:
    // The pop-up of the page or dialog that the row stands in; throws when there is none.
    static ViewTeamPanel& Around(const SceneObject& row);

    void ShowPanel(Rectangle& target, std::function<void()> onViewClicked, bool viewTeam);  // again: closes it
    void ClosePanel();
    void SetScrollRect(ScrollView& scrollRect);  // scrolling it closes the pop-up

    void Created() override;
    void Update() override;
    void Fields(FieldList& f) override;

private:
    void OnViewClicked();

    Ref<SceneObject> _panelTrans;
    Ref<Button> _btnClose, _btnViewTeam;
    Ref<ScrollView> _scrollRect;                     // optional
    Ref<SceneObject> _viewTeamObj, _viewProfileObj;  // the captions; optional
    Service<Screen> _screen;
    std::function<void()> _onViewClicked;
    float _lastY = 0;  // of the list, when the pop-up opened
    Ref<Rectangle> _target;
};
