#include "Meta/Play/PrizeFactorPanel.h"

#include "Common/Level/LevelsData.h"
#include "Common/Menu/MenuState.h"
#include "Common/Menu/Widgets/Countdown.h"
#include "Common/Progress/MadnessLogic.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Base/Format.h"
#include "Engine/Interface/Button.h"
#include "Engine/Scene/SceneObject.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Time/IOnlineTime.h"
#include "Meta/Rewards/Chest/TournamentGiftPanel.h"

void PrizeFactorPanel::Started()
{
    _btnShowPanel->AddListener([this] { ShowPrizePanel(); }, Life());
    SetPanelUI();
}

void PrizeFactorPanel::SetPanelUI()
{
    const std::optional<int64_t> doubledUntil = DoubledUntil();
    const int factor = Factor();
    _x2Obj->SetActive(factor > 1);
    _txtFactor->SetText(Format("x{0}", factor));
    _timer->Owner().SetActive(doubledUntil.has_value());
    if (doubledUntil) ShowTimer(*doubledUntil).Forget();
}

Task<> PrizeFactorPanel::ShowTimer(int64_t endTime)
{
    co_await _timer->Run(endTime);
    SetPanelUI();
}

std::optional<int64_t> PrizeFactorPanel::DoubledUntil() const
{
    const int64_t now = _time->UtcNowOffset();
    int64_t end = 0;
    if (_wallet->IsCurrencyInfinite(BankId::InfiniteX2, now, &end) && end > now) return end;
    return std::nullopt;
}

int PrizeFactorPanel::Factor() const
{
    const LevelDifficulty difficulty = _levels->GetDifficulty((*_wallet)[BankId::Level]);
    return (DoubledUntil() ? 2 : 1) * _levels->GetDifficultyPrize(difficulty).RewardFactor;
}

void PrizeFactorPanel::ShowPrizePanel()
{
    _txtDesc->SetText(_texts->GetText("PrizeMultiplierDesc", Factor()));
    const std::vector<BankItem> tokens = MultipliedTokens();
    TournamentGiftPanel::Around(Owner()).ShowPanel(tokens, *_panelTarget);
    _tokenBubble->SetActive(!tokens.empty());
    _note->SetPosition({_note->Position().X, _coveredLine->Position().Y});
}

std::vector<BankItem> PrizeFactorPanel::MultipliedTokens() const
{
    const bool hasMadness = (*_wallet)[BankId::Level] >= MadnessLogic::UnlockLevel;
    const std::pair<const char*, bool> tokens[] = {
        {BankId::Star, _menuState->IsLevelTournamentActive},
        {"Green", hasMadness && _madness->IsBookOfTreasureActive()},
        {"Propeller", hasMadness && _madness->IsPropellerMadnessActive()},
        {"Book", _menuState->IsInTeamTournamentActive},
        {"Pot", _menuState->IsTeamsTournamentActive},
        {BankId::Key, _menuState->IsZestlePassActive},
    };
    std::vector<BankItem> counted;
    for (const auto& [id, counts] : tokens)
        if (counts) counted.push_back({id, Factor()});
    return counted;
}

void PrizeFactorPanel::Fields(FieldList& f)
{
    f.FIELDS(_x2Obj, _panelTarget, _timer, _txtFactor, _txtDesc, _tokenBubble, _btnShowPanel, _note, _coveredLine);
}
