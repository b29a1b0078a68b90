#include "Gameplay/UI/LevelEnd/WinDialog.h"
#include "Engine/Motion/Tween.h"
#include "Framework/Bank/BankIds.h"
#include "Gameplay/UI/HudServices.h"

void WinDialog::Started()
{
    PlaySound(_sound.Token()).Forget();
    _btnContinue->AddListener([this] { OnContinueClicked(); }, Life());
    ShowTitles().Forget();
    ShowPrizes();
}

void WinDialog::Fields(FieldList& f)
{
    f.FIELDS(_btnContinue, _titleJuicer, _subTitleJuicer, _prizes, _coinPrize, _starPrize, _txtCoins, _txtStars, _stars,
        _startSFX, _loopSFX);
}

std::string WinDialog::Subtitle() const
{
    const CurrentLevel& level = _services->Level;
    if (_services->IsTutorialLevel()) return _services->Texts.GetText("TutorialLevelTitle", level.TutorialLevel + 1);
    if (_services->IsRegularLevel(level.Level)) return _services->Texts.GetText("WinDialogTitle", level.Level + 1);
    return _services->Texts.GetText("WinStageTitle", _services->Wallet[BankId::Crown]);
}

Task<> WinDialog::ShowTitles()
{
    co_await Frames(2, Life());
    if (_titleJuicer) _titleJuicer->SetText(_services->Texts.GetText("WinTitle"));
    if (_subTitleJuicer) _subTitleJuicer->SetText(Subtitle());
}

void WinDialog::ShowPrizes()
{
    auto won = [&](std::string_view id) {
        auto item = std::ranges::find(_services->Results.Results, id, &BankItem::Id);
        return item == _services->Results.Results.end() ? 0 : item->Value;
    };
    const int coins = won(BankId::Coin), stars = won(BankId::CurrentStar);
    _prizes->SetActive(coins > 0 || stars > 0);
    _coinPrize->SetActive(coins > 0);
    _starPrize->SetActive(stars > 0);
    CountUp(_txtCoins, coins);
    if (_txtStars) _txtStars->SetText(_services->Number(stars));
    for (size_t i = 0; i < _stars.size(); ++i) _stars[i]->SetActive(int(i) < std::max(1, stars));
}

void WinDialog::CountUp(const Ref<Scrivo>& text, int to)
{
    if (!text) return;
    text->SetText(_services->Number(0));
    Animate(*text, 0, float(to), std::min(1.2, 0.3 + to * 0.01),
        [this, text](float value) { text->SetText(_services->Number(int(value))); },
        {.Curve = OutCubic, .Delay = 0.5, .Whole = true});
}

// ---- sound ----

Task<> WinDialog::PlaySound(CancelToken token)
{
    if (_startSFX) _audioHandle = _startSFX->Play();
    co_await WaitWhile([this] { return _audioHandle.IsPlaying(); }, token);
    if (_loopSFX) _loopHandle = _loopSFX->Play();
}

void WinDialog::CancelAudio()
{
    _sound.Cancel();
    _audioHandle.Stop();
    _loopHandle.Stop();
}

void WinDialog::Destroyed()
{
    CancelAudio();
    AnimatedDialog::Destroyed();
}

void WinDialog::OnContinueClicked()
{
    if (!std::exchange(_btnContinue->Interactable, false)) return;
    CancelAudio();
    _services->GoToMenu(*this).Forget();
}
