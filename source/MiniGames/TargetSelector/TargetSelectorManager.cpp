#include "MiniGames/TargetSelector/TargetSelectorManager.h"
#include "Common/Controls/BaseBoard.h"
#include "Common/Sound/AudioPlayer.h"
#include "Engine/Data/Random.h"
#include "Engine/Interface/Pointer.h"
#include "Engine/Interface/Slider.h"
#include "Engine/Motion/Tween.h"
#include "MiniGames/Arcade/EffectableButton.h"
#include "MiniGames/Arcade/MiniGameScene.h"
#include "MiniGames/Arcade/Widgets/ScoreLine.h"
#include <numeric>

void TargetSelectorManager::Created()
{
    _data.Sort();
    _cells->SetCount(size_t(_cellCount));
    for (int id = 0; id < _cellCount; ++id) SetCell(id, nullptr);
}

void TargetSelectorManager::Fields(FieldList& f)
{
    MiniGameBehaviour::Fields(f);
    f.FIELDS(_hitSound, _missSound);
    f("Cells", _cells)("CellCount", _cellCount)("Text", _text)("TargetImage", _targetImage);
    f("TargetProgress", _targetProgress)("Sprites", _sprites)("Data", _data);
}

void TargetSelectorManager::Retry()
{
    MiniGameBehaviour::Retry();
    SetNewTarget();
}

Task<> TargetSelectorManager::StartRun()
{
    co_await _frame->Uncovered();
    SetNewTarget();
}

// The first of the shuffled pictures is the target, and the first of the shuffled cells is its place.
void TargetSelectorManager::SetNewTarget()
{
    _text->Show(++Record);
    const TargetSelectorRoundData& round = _data.GetRoundData(Record);
    const int others = round.GetCellCount(*_random);
    const int kinds = std::clamp(round.GetSpriteCount(*_random), 1, int(_sprites.size()) - 1);

    std::vector<int> cells(_cells->Count());
    std::iota(cells.begin(), cells.end(), 0);
    _random->Shuffle(cells);
    _random->Shuffle(_sprites);
    _correctCell = cells.front();
    _targetImage->Shown = _sprites.front();
    SetCell(cells.front(), _sprites.front());
    for (int i = 1; i < _cellCount; ++i)
        SetCell(cells[size_t(i)], i <= others ? _sprites[size_t(_random->Next(1, kinds + 1))] : nullptr);
    RunTimer(round.Duration).Forget();
}

void TargetSelectorManager::SetCell(int id, const PictureRef& sprite)
{
    EffectableButton& cell = Cell(id);
    cell.Owner().SetActive(false);  // shown anew, it pops up
    cell.Owner().SetActive(bool(sprite));
    cell.Set(sprite, id, [this](EffectableButton& tapped) { CellSelected(tapped.ID); });
}

Task<> TargetSelectorManager::RunTimer(double seconds)
{
    const int round = Record;
    _progress = Animate(*this, 1, 0, seconds, [this](float left) { _targetProgress->Set(left); }, {.Curve = Linear});
    co_await _progress.Done(Life());
    if (_correctCell && Record == round && _targetProgress->Value() <= 0) co_await OnLost();
}

void TargetSelectorManager::CellSelected(int id)
{
    if (!_correctCell) return;
    _progress.Kill();
    if (id == *_correctCell)
    {
        _hitSound->Play();
        _pointer->EndTaps();  // the second tap of an impatient finger would strike the next round's fruit
        return SetNewTarget();
    }
    Cell(id).PlayError().Forget();
    OnLost().Forget();
}

// The player sees where it was before the dialog covers the stall.
Task<> TargetSelectorManager::OnLost()
{
    EarnPrize();
    _missSound->Play();
    co_await Cell(*std::exchange(_correctCell, std::nullopt)).PlayCorrect();
    co_await PlayTryAgain();
}

EffectableButton& TargetSelectorManager::Cell(int id) const
{
    return _cells->RowAt(size_t(id)).Child("Fruit")->Get<EffectableButton>();
}
