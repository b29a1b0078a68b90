#include "MiniGames/JumpUpDirection/JumpUpDirectionManager.h"
#include "Common/Layout/ToScreen.h"
#include "Common/Sound/AudioPlayer.h"
#include "Engine/Data/Assets.h"
#include "Engine/Data/Random.h"
#include "Engine/Draw/Camera.h"
#include "Engine/Draw/Particles.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/Scene/Template.h"
#include "MiniGames/Arcade/MiniGameScene.h"
#include "MiniGames/Arcade/Movers/CameraStaticMover.h"
#include "MiniGames/Arcade/Movers/ClimbingCamera.h"
#include "MiniGames/Arcade/Movers/ScoreCoins.h"
#include "MiniGames/Arcade/Widgets/ScoreLine.h"
#include "MiniGames/JumpUpDirection/JumpUpDirectionPlayer.h"

void JumpUpDirectionManager::Fields(FieldList& f)
{
    MiniGameBehaviour::Fields(f);
    f.FIELDS(_lostSound, _wonSound, _cheer, _coins, _camera, _drift, _btnLeft);
    f("xCol", _xCol)("yStep", _yStep)("StartPlatform", _startPlatform)("Platform", _platform)("Trap", _trap);
    f("Cloud", _cloud)("Player", _player)("txtScore", _txtScore);
}

void JumpUpDirectionManager::Started()
{
    _player->SetManager(*this);
    _txtScore->Show(Record);
    BuildTower();
    StartDrift().Forget();
}

void JumpUpDirectionManager::BuildTower()
{
    _rows = DrawTower(RowCount, *_random);
    float y = _startPlatform->Position().Y;
    for (const TowerRow& row : _rows)
    {
        y += _yStep;
        for (int column = 0; column < TowerRow::Columns; ++column)
            if (const Template* from = TemplateOf(row.Cells[size_t(column)]))
                from->Copy(Owner().In(), Owner()).SetPosition(GetXPos(column, y));
    }
}

const Template* JumpUpDirectionManager::TemplateOf(TowerCell cell) const
{
    switch (cell)
    {
    case TowerCell::Platform: return _platform.get();
    case TowerCell::Cloud: return _cloud.get();
    case TowerCell::Trap: return _trap.get();
    case TowerCell::Empty: break;
    }
    return nullptr;
}

Task<> JumpUpDirectionManager::StartDrift()
{
    co_await _frame->Uncovered();
    _drift->SetEnabled(true);
}

void JumpUpDirectionManager::Update()
{
    if (_player->IsEnabled() && !IsPlayerSeen()) Lost().Forget();
}

bool JumpUpDirectionManager::IsPlayerSeen() const
{
    const Bounds figure = _player->Extent();
    const float foot = _camera->ToWorld(ToScreen(_btnLeft->Owner(), _btnLeft->Inside()).Max).Y;
    return figure.Max.Y > foot && figure.Min.Y < _camera->Owner().Position().Y + _camera->HalfHeight;
}

Task<> JumpUpDirectionManager::Lost()
{
    EarnPrize();
    _player->SetEnabled(false);
    _drift->Stop();
    _lostSound->Play();
    co_await Delay(1, Life());  // or the prize's fanfare would sound at the same time
    co_await PlayTryAgain();
}

// Above the last row there is nothing to hop to.
void JumpUpDirectionManager::OnLanded()
{
    const float last = _startPlatform->Position().Y + _yStep * (RowCount - 0.5f);
    if (_player->Owner().Position().Y > last && IsUndecided()) Win().Forget();
}

Task<> JumpUpDirectionManager::Win()
{
    EarnPrize();
    _player->SetEnabled(false);
    _drift->Stop();
    _cheer->Play();
    _wonSound->Play();
    co_await Delay(1.2, Life());
    co_await PlayWin();
}

void JumpUpDirectionManager::AddScore(int score)
{
    MiniGameBehaviour::AddScore(score);
    _txtScore->Show(Record);
    _coins->Fly(score, _player->Owner().Position());
}

void JumpUpDirectionManager::Retry()
{
    MiniGameBehaviour::Retry();
    _drift->ResetIt();
    _camera->Owner().Get<ClimbingCamera>().ResetIt();
    _player->ResetIt();
    _player->SetEnabled(true);
}
