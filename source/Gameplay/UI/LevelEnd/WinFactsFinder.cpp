#include "Gameplay/UI/LevelEnd/WinFactsFinder.h"
#include "Common/Analytics/Reports/ProgressionDataManager.h"
#include "Common/Level/CurrentLevel.h"
#include "Common/Progress/AreaLogic.h"
#include "Common/Progress/MadnessLogic.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Storage/ZestlePassData.h"
#include "Framework/Time/IOnlineTime.h"
#include "Framework/Tournament/TournamentDefs.h"

WinFacts WinFactsFinder::Find(DifficultyPrize prize) const
{
    WinFacts facts;
    facts.Level = KindOfLevel();
    facts.LevelNo = _level->Level;
    facts.TutorialLevel = _level->TutorialLevel;
    facts.IsFirstRegular = _level->Level == 0 && _level->TutorialLevel == _levels->TutorialLevelCount;
    facts.Prize = prize;
    facts.PrizeFactor = _wallet->IsCurrencyInfinite(BankId::InfiniteX2, _time->UtcNowOffset()) ? 2 : 1;
    facts.TournamentUnlock = _tournament->UnlockLevel();
    facts.PassUnlock = _pass->UnlockLevel;
    facts.MergeItemKey = _level->MergeItemKey;
    facts.UnlocksMergePrize = facts.Level == WinFacts::Kind::Regular && UnlocksMergePrize();
    if (_level->Level >= MadnessLogic::UnlockLevel)
    {
        if (_madness->IsPropellerMadnessActive()) facts.Propellers = _progression->PieceMadeCount("Propeller");
        if (_madness->IsBookOfTreasureActive()) facts.Greens = _progression->PieceMadeCount("Green");
    }
    return facts;
}

WinFacts::Kind WinFactsFinder::KindOfLevel() const
{
    if (_level->TutorialLevel < _levels->TutorialLevelCount) return WinFacts::Kind::Tutorial;
    return _level->Level < _levels->LevelCount() ? WinFacts::Kind::Regular : WinFacts::Kind::Stage;
}

bool WinFactsFinder::UnlocksMergePrize() const
{
    const Area* episode = _areaLogic->Inited() ? _areas->Item(_areaLogic->GetCurrentEpisodeIndex()) : nullptr;
    return episode && episode->FindMergePrizeAtLevel(_level->Level);
}
