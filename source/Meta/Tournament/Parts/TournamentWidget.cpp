#include "Meta/Tournament/Parts/TournamentWidget.h"

#include "Common/Menu/EachMinute.h"
#include "Common/ShellMessages.h"
#include "Engine/Interface/Button.h"
#include "Engine/Services/AppEvents.h"
#include "Framework/Storage/StorageTopics.h"
#include "Meta/Tournament/Parts/TournamentTimer.h"

void TournamentWidget::Created()
{
    _menuOpened->Subscribe(Life(), [this](const MenuOpened&) { OnPlayerReturned(); });
    _resumed->Subscribe(Life(), [this](const AppResumed&) { OnPlayerReturned(); });
    _userUpdates->Subscribe(Life(), [this](const DoneUserUpdate&) { SetItemUI(); });
    OnPress(Owner().Get<Button>(), [this] { return Owner().Get<FeatureLock>().Refuse() ? Task<>() : OpenByTap(); });
    SetItemUI();
    EachMinute(*this, [this] { SetItemUI(); }).Forget();
}

Task<bool> TournamentWidget::AutoOpenDialog()
{
    if (!KnowsPlayer() || std::exchange(_firstSeen, true) || !CanShowDialog()) co_return false;
    co_await OpenByItself();
    co_return true;
}

bool TournamentWidget::ShowLock(FeatureLock::Levels levels)
{
    const bool isOpen = Owner().Get<FeatureLock>().Show(levels) == FeatureLock::State::Open;
    Timer->Owner().SetActive(isOpen);
    return isOpen;
}

void TournamentWidget::Fields(FieldList& f) { f("_timer", Timer); }
