#include "Common/Menu/PlayerLevels.h"

#include "Common/Level/LevelsData.h"
#include "Common/Text/DynamicTexts.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Time/IOnlineTime.h"

bool PlayerLevels::IsInTutorial() const { return _wallet[BankId::TutorialLevel] < _levels.TutorialLevelCount; }

bool PlayerLevels::IsChampion() const { return _wallet[BankId::Level] >= _levels.LevelCount(); }

bool PlayerLevels::MayPlay() const { return GetHeart(_wallet) > 0 || HasUnlimitedHearts(); }

bool PlayerLevels::HasUnlimitedHearts() const
{
    return _wallet.IsCurrencyInfinite(BankId::Heart, _time.UtcNowOffset());
}

std::string PlayerLevels::NextTitle() const { return Title(_wallet[BankId::Level], _wallet[BankId::TutorialLevel], 1); }

std::string PlayerLevels::WonTitle() const
{
    const int level = _wallet[BankId::Level], tutorialLevel = _wallet[BankId::TutorialLevel];
    // The last level of one kind has been won: the wallet already stands at the first of the next kind.
    if (level == 0 && tutorialLevel > 0) return TitleOf(0, std::min(tutorialLevel, _levels.TutorialLevelCount) - 1);
    if (!IsInTutorial() && IsChampion() && _wallet[BankId::Crown] == 0) return TitleOf(level - 1, tutorialLevel);
    return Title(level, tutorialLevel, 0);
}

std::string PlayerLevels::TitleOf(int level, int tutorialLevel) const { return Title(level, tutorialLevel, 1); }

std::string PlayerLevels::Title(int level, int tutorialLevel, int offset) const
{
    if (tutorialLevel < _levels.TutorialLevelCount) return _texts.GetText("TutorialLevelTitle", tutorialLevel + offset);
    if (level < _levels.LevelCount()) return _texts.GetText("PlayDialogTitle", level + offset);
    return _texts.GetText("StageTitle", _wallet[BankId::Crown] + offset);
}

void PlayerLevels::SkipTutorialLevels()
{
    if (!IsInTutorial()) return;
    const int won = _wallet[BankId::TutorialLevel];
    BankItemsDTO rest({BankId::TutorialLevel, _levels.TutorialLevelCount - won});
    _bank.Source(rest.WithReason("skip_tutorial").OnlyWhile(BankId::TutorialLevel, won)).Forget();
}
