#include "Meta/Merge/Screen/MergeParentUI.h"

#include <algorithm>

#include "Common/Controls/PopUp.h"
#include "Common/Progress/AreaLogic.h"
#include "Common/Progress/AreasCollection.h"
#include "Common/ShellMessages.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Button.h"
#include "Engine/Scene/SceneObject.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Gameplay/Merge/MergeGridDataExtension.h"
#include "Meta/Areas/EpisodeRoad.h"

void MergeParentUI::Created()
{
    _miniGameState->Subscribe(Life(), [this](const MiniGameStateChanged&) { SetUI(); });
    _btnPreviousEpisode->AddListener([this] { Turn(-1).Forget(); }, Life());
    _btnNextEpisode->AddListener([this] { Turn(1).Forget(); }, Life());
}

// A press while the curtain falls turns one further.
Task<> MergeParentUI::Turn(int by)
{
    const bool isTurning = IsPopUpOpen(*_curtain);
    _turnsTo = std::clamp((isTurning ? _turnsTo : _changeEpisode.Index) + by, 0, _areas->Count() - 1);
    if (isTurning) co_return;
    co_await OpenPopUp(*_curtain).Done(Life());
    SwitchTo(_turnsTo);
    ClosePopUp(*_curtain);
}

void MergeParentUI::InitEpisode(const std::string& initId)
{
    SwitchTo(initId.empty() ? _areaLogic->GetMergeEpisodeIndex() : std::max(0, _areas->GetIndexOf(initId)));
}

void MergeParentUI::SwitchTo(int index)
{
    if (!_areas->Item(index)) return;
    FillEpisodeData(index);
    _changeEpisodePub->Publish(_changeEpisode);
    SetUI();
}

void MergeParentUI::FillEpisodeData(int index)
{
    const Area& episode = *_areas->Item(index);
    const int firstLevel = LevelsOfEpisode(*_areaLogic->TasksEventDef(), index).First;
    const bool isReached = (*_wallet)[BankId::Level] >= firstLevel - 1;
    _changeEpisode = {
        index, episode.ComingSoon ? ComingSoon : episode.Id, episode.MergeItemKey, isReached && !episode.ComingSoon};

    _comingSoonPanel->SetActive(episode.ComingSoon);
    _lockPanel->SetActive(!episode.ComingSoon && !isReached);
    _txtUnlockLevel->SetText(_texts->GetText("EpisodeUnlockLevel", firstLevel));
}

void MergeParentUI::SetUI()
{
    if (_changeEpisode.EpisodeId.empty()) return;
    const int index = _changeEpisode.Index;
    _episodeName->SetText(_texts->GetText(AreaNameKey(_changeEpisode.EpisodeId)));

    const auto offer = [](Button& arrow, bool leadsOn) {
        arrow.Interactable = leadsOn;
        if (leadsOn) OpenPopUp(arrow.Owner());
        else ClosePopUp(arrow.Owner());
    };
    offer(*_btnPreviousEpisode, index > 0);
    offer(*_btnNextEpisode, index < _areas->Count() - 1);

    const std::vector<int> unplayed = MergeGridDataExtension::GetNotPlayedMiniGameIndexes(*_mergeGridData, *_areas);
    _previousEpisodeBadge->SetActive(!unplayed.empty() && unplayed.front() < index);
    _nextEpisodeBadge->SetActive(!unplayed.empty() && unplayed.back() > index);
}

void MergeParentUI::Fields(FieldList& f)
{
    f.FIELDS(_episodeName, _btnPreviousEpisode, _btnNextEpisode, _previousEpisodeBadge, _nextEpisodeBadge, _curtain,
        _lockPanel, _txtUnlockLevel, _comingSoonPanel);
}
