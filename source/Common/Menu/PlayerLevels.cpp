#include "Common/Menu/PlayerLevels.h"

#include "Common/Level/CurrentLevel.h"
#include "Common/Level/LevelsData.h"
#include "Common/Text/DynamicTexts.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Time/IOnlineTime.h"

bool PlayerLevels::IsInTutorial() const { return (*_wallet)[BankId::TutorialLevel] < _levels->TutorialLevelCount; }

bool PlayerLevels::IsChampion() const { return (*_wallet)[BankId::Level] >= _levels->LevelCount(); }

int PlayerLevels::CountWon() const
{
    return (*_wallet)[BankId::Level] + (IsChampion() ? (*_wallet)[BankId::Crown] : 0);
}

bool PlayerLevels::MayPlay() const { return GetHeart(*_wallet) > 0 || HasUnlimitedHearts(); }

bool PlayerLevels::HasUnlimitedHearts() const
{
    return _wallet->IsCurrencyInfinite(BankId::Heart, _time->UtcNowOffset());
}

std::string PlayerLevels::NextTitle() const
{
    return TitleOf((*_wallet)[BankId::Level], (*_wallet)[BankId::TutorialLevel]);
}

std::string PlayerLevels::WonTitle() const
{
    // Only the crowns number the stages, and the win has added one.
    if (_played->LevelType == LevelType::Champion) return _texts->GetText("StageTitle", (*_wallet)[BankId::Crown]);
    return TitleOf(_played->Level, _played->TutorialLevel);
}

std::string PlayerLevels::TitleOf(int level, int tutorialLevel) const
{
    if (tutorialLevel < _levels->TutorialLevelCount) return _texts->GetText("TutorialLevelTitle", tutorialLevel + 1);
    if (level < _levels->LevelCount()) return _texts->GetText("PlayDialogTitle", level + 1);
    return _texts->GetText("StageTitle", (*_wallet)[BankId::Crown] + 1);
}

void PlayerLevels::SkipTutorialLevels()
{
    if (!IsInTutorial()) return;
    const int won = (*_wallet)[BankId::TutorialLevel];
    BankItemsDTO rest({BankId::TutorialLevel, _levels->TutorialLevelCount - won});
    _bank->Source(rest.WithReason("skip_tutorial").OnlyWhile(BankId::TutorialLevel, won)).Forget();
}
