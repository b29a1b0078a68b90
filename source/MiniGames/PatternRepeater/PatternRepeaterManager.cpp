#include "MiniGames/PatternRepeater/PatternRepeaterManager.h"
#include "Common/Sound/AudioPlayer.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Data/Random.h"
#include "Engine/Motion/Tween.h"
#include "MiniGames/Arcade/EffectableButton.h"
#include "MiniGames/Arcade/MiniGameScene.h"
#include "MiniGames/Arcade/Widgets/ScoreLine.h"

void PatternRepeaterManager::Fields(FieldList& f)
{
    MiniGameBehaviour::Fields(f);
    f.FIELDS(_glows, _notes, _wrongSound, _txtTurn);
    f("Items", _items)("StartDelay", _startDelay)("DelayPattern", _delayPattern)("txtScore", _txtScore);
}

void PatternRepeaterManager::Retry()
{
    MiniGameBehaviour::Retry();
    StartRun().Forget();
}

Task<> PatternRepeaterManager::StartRun()
{
    constexpr int FirstLength = 3;
    SetPlaying(true);
    _data.clear();
    for (int i = 0; i < FirstLength; ++i) AddStep();
    for (int i = 0; i < std::ssize(_items); ++i)
        _items[size_t(i)]->Set(nullptr, i, [this](EffectableButton& item) { OnPressed(item.ID).Forget(); });

    co_await _frame->Uncovered();
    co_await Delay(_startDelay, Life());
    co_await PlayPattern();
}

Task<> PatternRepeaterManager::PlayPattern()
{
    constexpr int PointsPerRound = 10;
    AddScore(PointsPerRound);
    _txtScore->Show(++_round);
    _pressedIndex = 0;

    co_await Delay(0.5, Life());
    for (size_t i = 0; i < _data.size(); ++i)
    {
        PlayEffect(_data[i]);
        co_await Delay(_delayPattern, Life());
    }
    SetPlaying(false);
}

Task<> PatternRepeaterManager::OnPressed(int id)
{
    if (_playing) co_return;
    if (id != _data[_pressedIndex])
    {
        _playing = true;
        EarnPrize();
        _wrongSound->Play();
        _items[size_t(id)]->PlayError().Forget();
        co_await Delay(1, Life());
        co_return co_await PlayTryAgain();
    }
    PlayEffect(id);
    if (++_pressedIndex < _data.size()) co_return;
    SetPlaying(true);
    co_await Delay(_delayPattern, Life());  // the player's last note is not taken for the tune's first
    AddStep();
    co_await PlayPattern();
}

void PatternRepeaterManager::PlayEffect(int id)
{
    _notes->Play(id);
    _glows.at(size_t(id))->Play();
    _items[size_t(id)]->PlayCorrect().Forget();
}

void PatternRepeaterManager::AddStep() { _data.push_back(_random->Next(0, int(_items.size()))); }

void PatternRepeaterManager::SetPlaying(bool playing)
{
    _playing = playing;
    _txtTurn->SetText(_texts->GetText(playing ? "PatternRepeater_Listen" : "PatternRepeater_YourTurn"));
    _turnPop.Complete();
    if (!playing) _turnPop = Punch(*_txtTurn->Owner().Parent(), Property::Scale, {0.25f, 0.25f}, 0.4, 4);
}
