#include "MiniGames/JumpUp/JumpUpManager.h"
#include "Engine/Data/Assets.h"
#include "Engine/Data/Random.h"
#include "Engine/Scene/Template.h"
#include "MiniGames/Arcade/MiniGameScene.h"
#include "MiniGames/Arcade/Movers/CameraStaticMover.h"
#include "MiniGames/Arcade/Movers/ClimbingCamera.h"
#include "MiniGames/Arcade/Movers/ScoreCoins.h"
#include "MiniGames/Arcade/Widgets/ScoreLine.h"
#include "MiniGames/JumpUp/JumpUpPlayer.h"

void JumpUpManager::Fields(FieldList& f)
{
    MiniGameBehaviour::Fields(f);
    f.FIELDS(_coins, _camera, _tide);
    f("StartPlatform", _startPlatform)("PlatformPrefab", _platformPrefab)("TrapPrefab", _trapPrefab);
    f("YStep", _yStep)("Player", _player)("txtScore", _txtScore);
}

void JumpUpManager::Started()
{
    _player->SetManager(*this);
    _txtScore->Show(Record);
    BuildTower();
    StartTide().Forget();
}

void JumpUpManager::BuildTower()
{
    for (int row = 1; row <= RowCount; ++row)
    {
        if (!IsTrap(row - 1) && _random->Chance(0.5f)) _trapRows.push_back(row);  // no jump clears two traps
        SceneObject& made = (IsTrap(row) ? _trapPrefab : _platformPrefab)->Copy(Owner().In(), Owner());
        made.SetPosition(_startPlatform->Position() + Vector3{0, float(row) * _yStep});
    }
}

bool JumpUpManager::IsTrap(int row) const { return std::ranges::binary_search(_trapRows, row); }

Task<> JumpUpManager::StartTide()
{
    co_await _frame->Uncovered();
    _tide->SetEnabled(true);
}

void JumpUpManager::AddScore(int score)
{
    MiniGameBehaviour::AddScore(score);
    _txtScore->Show(Record);
    _coins->Fly(score, _player->Owner().Position());
}

void JumpUpManager::OnLost()
{
    if (std::exchange(Lost, true)) return;
    _tide->Stop();
    EarnPrize();
    EndRun().Forget();
}

Task<> JumpUpManager::EndRun()
{
    co_await Delay(1, Life());  // the player sees how it ended before the dialog covers it
    if (Lost) co_await PlayTryAgain();
}

void JumpUpManager::Retry()
{
    MiniGameBehaviour::Retry();
    _player->GoToStart();
    _camera->ResetIt();
    _tide->ResetIt();
    _txtScore->Show(Record);
    Lost = false;
}
