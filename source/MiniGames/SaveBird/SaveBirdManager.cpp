#include "MiniGames/SaveBird/SaveBirdManager.h"
#include "Common/Sound/AudioPlayer.h"
#include "Engine/Data/Assets.h"
#include "Engine/Data/Random.h"
#include "Engine/Scene/Template.h"
#include "MiniGames/Arcade/Dialogs/MiniGameWinDialog.h"
#include "MiniGames/Arcade/MiniGameScene.h"
#include "MiniGames/Arcade/Widgets/ScoreLine.h"
#include "MiniGames/SaveBird/SaveBirdItem.h"

void SaveBirdManager::Fields(FieldList& f)
{
    f.FIELDS(_lostSound, _lostPicture);
    f("Bird", _bird)("Text", _text);
}

Task<> SaveBirdManager::DropBirds()
{
    constexpr int LeftLane = -2, RightLane = 1;
    constexpr float Top = 6;
    constexpr double Beat = 0.5;  // seconds

    co_await _frame->Uncovered();
    co_await Delay(1, Life());  // the first may be quick, and the player has yet to reach for the basket
    while (!_lost)
    {
        TakeBird().StartFall({float(_random->Next(LeftLane, RightLane + 1)), Top});
        co_await Delay(Beat * _random->Next(1, 3), Life());
    }
}

SaveBirdItem& SaveBirdManager::TakeBird()
{
    if (_pool.empty())
    {
        auto& made = _bird->Copy(Owner().In(), Owner()).Get<SaveBirdItem>();
        made.SetManager(*this);
        return made;
    }
    SaveBirdItem& bird = *_pool.front();
    _pool.pop_front();
    return bird;
}

void SaveBirdManager::BackToPool(SaveBirdItem& bird)
{
    _text->Show(++_score);
    _pool.emplace_back(bird);
}

void SaveBirdManager::OnLost()
{
    if (std::exchange(_lost, true)) return;
    _lostSound->Play();
    PlayWinDialog(*this, {"SaveBird_Over", _lostPicture, _text}).Forget();
}
