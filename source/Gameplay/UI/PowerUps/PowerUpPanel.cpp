#include "Gameplay/UI/PowerUps/PowerUpPanel.h"
#include "Board/Changes/Changes.h"
#include "Common/Network/Spend.h"
#include "Gameplay/UI/HudServices.h"
#include "Gameplay/UI/Tutorial/PowerUpTutorialManager.h"

void PowerUpPanel::Created()
{
    AnimatedDialog::Created();
    _needMoveUpdate->Subscribe(Life(), [this](const Core::BeforeMovePlay& move) { OnNeedMoveUpdate(move); });
}

void PowerUpPanel::Fields(FieldList& f) { f.FIELDS(_tabController, _btnShuffle, _txtCount, _highlight); }

void PowerUpPanel::Started()
{
    _tabController->ActivateItem(NameOf(_powerUpItem->PowerUpType()));
    _btnShuffle->AddListener([this] { ExecutePowerUpTask(); }, Life());
    if (IsShuffle()) _input->ForceBlocked = true;
    _needSwapModePub->Publish({true});
    if (_tutorial->IsTutorialActive()) DisposeOnTutorialEnd().Forget();
    else CreateGridHighlight();
}

// During a lesson the dimming and the text are the lesson's, not the panel's.
Task<> PowerUpPanel::DisposeOnTutorialEnd()
{
    _highlight->Owner().DestroyNow();
    _tabController->Owner().SetActive(false);
    co_await WaitUntil([this] { return !_tutorial->IsTutorialActive(); }, Life());
    Close();
}

void PowerUpPanel::CreateGridHighlight()
{
    _highlight->OnDisposed.Subscribe(Life(), [this](const TutorialHighlight::Disposed&) { Close(); });
    if (IsShuffle()) return;
    for (const auto& cell : _gridView->GetCells())
        if (Sprite* tile = cell->Background ? cell->Background->FindInChildren<Sprite>() : nullptr)
            _highlight->UnmaskOn(*tile, TutorialHighlight::CellOffset, false);
}

// A tap on a cell that takes no power-up clears the choice on the board: it is made again.
void PowerUpPanel::Update()
{
    if (_called) return;
    if (_gridView->IsGameEnded()) Close();
    else if (!IsShuffle() && !_gridView->HasPowerUp()) _gridView->PowerUp(_powerUpItem->PowerUpType());
}

void PowerUpPanel::ExecutePowerUpTask()
{
    if (std::exchange(_btnShuffle->Interactable, false)) _gridView->PowerUp(Core::PowerUpType::Shuffle);
}

// Moves that were queued before may still come: only the power-up itself costs one.
void PowerUpPanel::OnNeedMoveUpdate(const Core::BeforeMovePlay& move)
{
    const Core::Change* root = move.GridResult->Root.get();
    bool isPowerUp = IsShuffle() ? !_btnShuffle->Interactable && As<Core::NothingChange>(root)
                                 : As<Core::PowerUpChange>(root) != nullptr;
    if (_called || !isPowerUp) return;
    auto price = BankItemsDTO({_powerUpItem->PowerUpName(), 1}).WithReason("power_up");
    Spend(*_networkCaller, _services->BankApi, std::move(price), ConnectionType::NonForceRetry).Forget();
    Close();
}

void PowerUpPanel::Close()
{
    if (std::exchange(_called, true)) return;
    if (_gridView) _gridView->CancelPowerup();
    if (_highlight) _highlight->Dispose();
    CloseAnimated();
}

void PowerUpPanel::Destroyed()
{
    if (_gridView) _gridView->CancelPowerup();
    if (_input) _input->ForceBlocked = false;
    _needSwapModePub->Publish({false});
    AnimatedDialog::Destroyed();
}
