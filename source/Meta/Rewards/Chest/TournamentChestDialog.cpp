#include "Meta/Rewards/Chest/TournamentChestDialog.h"

#include "Common/Scenes/LoadingPanel.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Layout.h"
#include "Engine/Motion/Timeline.h"
#include "Engine/Scene/ActionList.h"
#include "Engine/Tasks/Groups.h"
#include "Meta/Rewards/Chest/TournamentChestItem.h"
#include "Meta/Rewards/PrizesToCome.h"

#include <cmath>

void TournamentChestDialog::SetRewardTextKey(const std::string& key)
{
    _txtReward->SetText(_dynamicTexts->GetText(key + "_Reward", _txtReward->GetText()));
}

Task<> TournamentChestDialog::SetDialogData(std::vector<BankItem> prizes)
{
    const PrizesToCome prizesToCome(*_targets, prizes);
    LoadRewardItems(prizes);
    if (_showStartAnim)
    {
        co_await _startAnim->Play().Done(Life());
        _loopAnim->Play();
        co_await _btnNextStep->NextClick(Life());
        _loopAnim->Stop();
    }
    co_await _open8Anim->Play().Done(Life());
    ShowItems();  // also when the opening was cut short of its event
    co_await _btnNextStep->NextClick(Life());
    co_await Claim();
}

void TournamentChestDialog::LoadRewardItems(const std::vector<BankItem>& prizes)
{
    // Rows of nearly equal length: four prizes are two and two. More than fit keep the grid's shape, and shrink.
    constexpr float RowsThatFit = 2, ColumnsThatFit = 3;
    const auto rows =
        size_t(std::max(1.0f, std::round(std::sqrt(float(prizes.size()) * RowsThatFit / ColumnsThatFit))));
    const size_t columns = (prizes.size() + rows - 1) / rows;
    SceneObject* row = nullptr;
    for (const BankItem& prize : prizes)
    {
        if (!row || row->Children().size() == columns) row = &_chestRow->Copy(Owner().In(), *_gridParent);
        const Ref<TournamentChestItem> item = _chestItem->Copy(Owner().In(), *row).Get<TournamentChestItem>();
        if (item->SetItem(prize)) _chestItems.push_back(item);
    }
    _gridParent->SetLocalScale(1 / std::max({1.0f, float(rows) / RowsThatFit, float(columns) / ColumnsThatFit}));
    Rebuild(_gridParent->Find<LayoutGroup>());
}

void TournamentChestDialog::ShowItems()
{
    for (size_t i = 0; i < _chestItems.size(); ++i) _chestItems[i]->Show(*_mouth, 0.07 * double(i));
}

Task<> TournamentChestDialog::Claim()
{
    TouchBlock block(_loading);
    co_await _claim8Anim->Play().Done(Life());

    std::vector<Task<>> flights;
    for (const Ref<TournamentChestItem>& item : _chestItems)
    {
        flights.push_back(item->Claim());
        co_await Delay(0.1, Life());
    }
    co_await All(std::move(flights));
    co_await WaitWhile([this] { return _targets->AreCoinsFlying(); }, Life());
    co_await _targets->LetLand();  // the menu's next dialog opens at once
}

void TournamentChestDialog::Fields(FieldList& f)
{
    f.FIELDS(_gridParent, _chestRow, _chestItem, _mouth, _startAnim, _loopAnim, _open8Anim, _claim8Anim, _btnNextStep,
        _txtReward, _showStartAnim);
}

void TournamentChestDialog::Actions(ActionList& a) { a("ContinueOpenBox", &TournamentChestDialog::ShowItems); }
