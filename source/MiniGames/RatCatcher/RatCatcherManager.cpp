#include "MiniGames/RatCatcher/RatCatcherManager.h"
#include "Common/Sound/AudioPlayer.h"
#include "Engine/Data/Assets.h"
#include "Engine/Data/Random.h"
#include "Engine/Interface/Image.h"
#include "Engine/Motion/Tween.h"
#include "MiniGames/Arcade/Dialogs/MiniGameWinDialog.h"
#include "MiniGames/Arcade/MiniGameScene.h"
#include "MiniGames/Arcade/Widgets/ScoreLine.h"
#include "MiniGames/RatCatcher/Rat.h"

void RatCatcherManager::Fields(FieldList& f)
{
    f.FIELDS(_lostSound, _lostPicture);
    f("Rats", _rats)("Text", _text)("Timer", _timer);
}

Task<> RatCatcherManager::StartRun()
{
    for (const Ref<Rat>& rat : _rats) rat->SetManager(*this);
    co_await _frame->Uncovered();
    NextRat();
}

void RatCatcherManager::NextRat()
{
    _currentRat = _random->Pick(_rats);
    _currentRat->Set();
    _progress.Kill();
    _timer->Filled = 1;
    _progress = Fill(*_timer, 0, SecondsPerRat, {.Curve = Linear});
    _progress.OnEnd([this] { OnLost(); });
}

void RatCatcherManager::RatCatched()
{
    if (_lost) return;
    _text->Show(++_score);
    NextRat();
}

void RatCatcherManager::OnLost()
{
    _lost = true;
    _currentRat->Lost();
    _lostSound->Play();
    PlayWinDialog(*this, {"RatCatcher_Over", _lostPicture, _text}).Forget();
}
