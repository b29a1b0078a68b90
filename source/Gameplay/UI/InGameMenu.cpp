#include "Gameplay/UI/InGameMenu.h"
#include "Board/Rules/GridController.h"
#include "Common/Menu/Widgets/Bump.h"
#include "Gameplay/UI/HudServices.h"

void InGameMenu::Created()
{
    const auto panel = _topPanelAB.find("Character");
    if (panel == _topPanelAB.end()) throw Refused("the level has no upper panel");
    _topPanel = panel->second;
    _topPanel.PanelObject->SetActive(true);
    _levelDataLoaded->Subscribe(Life(), [this](const Core::LevelDataLoaded& loaded) { OnLevelDataLoaded(loaded); });
    _moveUpdate->Subscribe(
        Life(), [this](const Core::BeforeMovePlay& move) { OnMoves(move.MoveCount(), move.GridResult->IsWin); });
    _onReplay->Subscribe(Life(), [this](const Core::OnReplayClicked&) { Refill(); });
    _gameOpened->Subscribe(Life(), [this](const GameOpened&) { InitializeUI().Forget(); });
    _menuOpened->Subscribe(Life(), [this](const MenuOpened&) {
        DestroyTargets();
        _levelData = nullptr;
    });
    _language->Changed.Subscribe(Life(), [this](const LanguageChanged&) {
        if (_levelData) SetDifficultyPanel();
    });
}

void InGameMenu::Fields(FieldList& f)
{
    f.FIELDS(_targetItem, _widestTarget, _txtLevelDiff, _objDiffIcon, _imgBackground, _barLeaves, _goalsPanel);
    f("TopPanelAB", _topPanelAB);
}

void InGameMenu::OnLevelDataLoaded(const Core::LevelDataLoaded& loaded)
{
    _levelData = &loaded.LevelData;
    SetDifficultyPanel();
}

Task<> InGameMenu::InitializeUI()
{
    if (!_services->Level.Background.empty() && _imgBackground)
        _imgBackground->Show(AddressableLoader(_services->Level.Background));
    DestroyTargets();
    co_await WaitWhile([this] { return !_levelData; }, Life());
    Refill();
}

void InGameMenu::Refill()
{
    DestroyTargets();
    if (!_levelData) return;
    GenerateLevelTargets();
    if (_barLeaves)
    {
        _barLeaves->Stop();
        _barLeaves->Restore();
    }
    _counting.Cancel();
    _moveCount = 0;  // nothing rolls
    SetMoveCount(_levelData->MoveCount());
}

// ---- title and moves ----

void InGameMenu::SetDifficultyPanel()
{
    std::string hard = _services->IsTutorialLevel() ? "" : _services->DifficultyTitle(_levelData->Difficulty);
    if (_objDiffIcon) _objDiffIcon->SetActive(!hard.empty());
    _txtLevelDiff->SetText(_services->LevelTitle(hard));
}

void InGameMenu::OnMoves(int count, bool isWon)
{
    const CancelToken newest = _counting.Begin();
    if (count > _moveCount) CountBoughtMoves(count, newest).Forget();
    else SetMoveCount(count, isWon);
}

// One by one, as soon as the dialog that sold them no longer covers the number.
Task<> InGameMenu::CountBoughtMoves(int count, CancelToken newest)
{
    constexpr double UntilSeen = 0.25, Gap = 0.1;  // seconds
    co_await Delay(UntilSeen, newest);
    while (_moveCount < count)
    {
        SetMoveCount(_moveCount + 1);
        Bump::Play(_topPanel.TxtMoveCount->Owner());
        co_await Delay(Gap, newest);
    }
}

void InGameMenu::SetMoveCount(int count, bool isWon)
{
    bool isOneLess = count == _moveCount - 1;
    _moveCount = count;
    _topPanel.TxtMoveCount->SetText(_services->Number(count));
    _topPanel.TxtLastMoveCount->SetText(count > 0 ? _services->Number(count - 1) : "");
    _topPanel.TxtNextMoveCount->SetText(
        _levelData && count < _levelData->MoveCount() ? _services->Number(count + 1) : "");
    if (isOneLess && _topPanel.MoveRoll)
    {
        _topPanel.MoveRoll->Stop();
        _topPanel.MoveRoll->Restore();  // several moves may go at once
        _topPanel.MoveRoll->Play();
    }
    constexpr int FewMoves = 5;
    Text& number = _topPanel.TxtMoveCount->Owner().Get<Text>();
    Text& leaving = _topPanel.TxtNextMoveCount->Owner().Get<Text>();
    leaving.Tint = number.Tint.WithAlpha(leaving.Tint.A);
    number.Tint = count <= FewMoves && !isWon ? _topPanel.FewMovesTint : White;
    if (isOneLess && count > 0 && count <= FewMoves && _topPanel.FewMoves) _topPanel.FewMoves->Play();
}

Vector3 InGameMenu::PlaceOfMoves() const { return _topPanel.TxtMoveCount->Owner().Position(); }

// ---- goals ----

bool InGameMenu::IsCounting() const
{
    return std::ranges::any_of(_targets, [](const Ref<TargetItem>& target) { return target && target->IsCounting(); });
}

void InGameMenu::GenerateLevelTargets()
{
    for (const Core::LevelGoalData& goal : _levelData->Goals)
        AddTarget(goal.Id, goal.Count, _services->Items.AnimatesMove(goal.Id), goal.Incremental, TargetState::PlayTime);
    ArrangeTargets();
    _topPanel.TxtTargetHeader->SetText(_services->Texts.GetText("Goals", "Goals"));
}

TargetItem& InGameMenu::AddTarget(Core::PieceId id, int count, bool animateMove, bool incremental, TargetState state)
{
    auto& target = _targetItem->Copy(Owner().In(), _topPanel.TargetParentTrans->Owner()).Get<TargetItem>();
    target.InitItem(id, count, animateMove, incremental, state);
    _targets.push_back(target);
    return target;
}

// Side by side around the middle; four goals are a little smaller than two.
void InGameMenu::ArrangeTargets()
{
    float step =
        std::min(_widestTarget, _topPanel.TargetParentTrans->Size().X / float(std::max<size_t>(1, _targets.size())));
    float fit = std::min(1.0f, step * 1.48f / _widestTarget);
    for (size_t i = 0; i < _targets.size(); ++i)
    {
        SceneObject& target = _targets[i]->Owner();
        target.SetLocalScale(_topPanel.TargetScale * fit);
        target.Get<::Rectangle>().SetAnchoredPosition({(float(i) - float(_targets.size() - 1) * 0.5f) * step, 0});
    }
}

void InGameMenu::DestroyTargets()
{
    for (const Ref<TargetItem>& target : _targets)
        if (target) target->Owner().Destroy();
    _targets.clear();
}

void InGameMenu::DestroyNotCoinTargets()
{
    std::erase_if(_targets, [](const Ref<TargetItem>& target) {
        const bool isCoin = target->PieceId() == Core::PieceId::Coin;
        if (isCoin) target->SetState(TargetState::EndLevel);
        else target->Leave().Forget();
        return !isCoin;
    });
}

void InGameMenu::HideBar()
{
    if (_barLeaves) _barLeaves->Play();
}

void InGameMenu::ShowCoinTarget(int initialCount)
{
    DestroyNotCoinTargets();
    if (_targets.empty())
    {
        AddTarget(Core::PieceId::Coin, initialCount, true, true, TargetState::EndLevel).Grow();
        _topPanel.TxtTargetHeader->SetText(_services->Texts.GetText("Reward", "Reward"));
    }
    ArrangeTargets();
}
