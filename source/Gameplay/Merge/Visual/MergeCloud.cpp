#include "Gameplay/Merge/Visual/MergeCloud.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/EpisodeMiniGame.h"
#include "Engine/Interface/Button.h"
#include "Framework/Storage/MergeGridData.h"

void MergeCloud::Created()
{
    _miniGameState->Subscribe(Life(), [this](const MiniGameStateChanged&) { UpdateBadges(); });
}

void MergeCloud::Fields(FieldList& f)
{
    f.FIELDS(_leftPanel, _btnLeftPlay, _leftBadge, _rightPanel, _btnRightPlay, _rightBadge);
}

void MergeCloud::Started()
{
    for (const Ref<Button>& button : {_btnLeftPlay, _btnRightPlay}) OnPress(*button, [this] { return PlayMiniGame(); });
}

void MergeCloud::ShowPanel(PieceViewHandle target, std::string episodeId)
{
    _target = std::move(target);
    _episodeId = std::move(episodeId);
    UpdateBadges();
    Follow();
}

void MergeCloud::HidePanel()
{
    _target = {};
    Follow();
}

void MergeCloud::Follow()
{
    const Vector3 place = _target ? _target->GetVisualParent().Position() : Vector3{};
    const bool isRight = place.X > Owner().Position().X;
    _leftPanel->SetActive(_target && !isRight);
    _rightPanel->SetActive(_target && isRight);
    if (!_target) return;
    SceneObject& panel = isRight ? *_rightPanel : *_leftPanel;
    panel.SetPosition(place);

    // Above the top row the bubble would hide slots of the screen's strip: there it hangs upside down, its content
    // upright.
    const Vector3 side{1, _target->Coord().Y == 0 ? -1.0f : 1.0f, 1};
    panel.SetLocalScale(side);
    (isRight ? _btnRightPlay : _btnLeftPlay)->Owner().SetLocalScale(side);
    (isRight ? _rightBadge : _leftBadge)->SetLocalScale(side);
}

void MergeCloud::UpdateBadges()
{
    const bool isFree = EpisodeMiniGame::IsFree(_episodeId, *_mergeGridData, *_preferences);
    _leftBadge->SetActive(isFree);
    _rightBadge->SetActive(isFree);
}

Task<> MergeCloud::PlayMiniGame() { co_await _door->Create(_episodeId); }
