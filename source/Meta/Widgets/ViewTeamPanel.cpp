#include "Meta/Widgets/ViewTeamPanel.h"

#include "Common/Controls/PopUp.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Scene/Scene.h"
#include "Meta/Widgets/FindAround.h"

ViewTeamPanel& ViewTeamPanel::Around(const SceneObject& row) { return FindAround<ViewTeamPanel>(row); }

void ViewTeamPanel::Created()
{
    _btnClose->AddListener([this] { ClosePanel(); }, Life());
    _btnViewTeam->AddListener([this] { OnViewClicked(); }, Life());
}

void ViewTeamPanel::ShowPanel(Rectangle& target, std::function<void()> onViewClicked, bool viewTeam)
{
    if (_viewTeamObj) _viewTeamObj->SetActive(viewTeam);
    if (_viewProfileObj) _viewProfileObj->SetActive(!viewTeam);
    if (IsPopUpOpen(Owner()) && _target.Get() == &target) return ClosePanel();

    _target = target;
    _onViewClicked = std::move(onViewClicked);
    _lastY = _scrollRect ? _scrollRect->NormalisedPosition().Y : 0;
    OpenPopUp(Owner());
    _panelTrans->SetPosition(target.Owner().Position());

    // Near the bottom of the screen it opens upwards, and its button is turned back to stand upright.
    const float flip = std::abs(target.Owner().Position().Y / _screen->Size().Y) < 0.3f ? -1 : 1;
    _panelTrans->SetLocalScale({1, flip, 1});
    _btnViewTeam->Owner().SetLocalScale({1, flip, 1});
}

void ViewTeamPanel::ClosePanel() { ClosePopUp(Owner()); }

void ViewTeamPanel::SetScrollRect(ScrollView& scrollRect) { _scrollRect = scrollRect; }

void ViewTeamPanel::Update()
{
    const bool hasScrolled = _scrollRect && std::abs(_scrollRect->NormalisedPosition().Y - _lastY) > 0.001f;
    if (hasScrolled || !_target || !_target->IsActive()) ClosePanel();
}

void ViewTeamPanel::OnViewClicked()
{
    if (auto action = _onViewClicked) action();
    ClosePanel();
}

void ViewTeamPanel::Fields(FieldList& f)
{
    f.FIELDS(_panelTrans, _btnClose, _btnViewTeam, _scrollRect, _viewTeamObj, _viewProfileObj);
}
