#include "MiniGames/Flappy/FlappyUI.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Image.h"
#include "Engine/Motion/Tween.h"
#include "MiniGames/Flappy/FlappyPlayer.h"

constexpr float ParkedX = 500;  // of the pause button, beyond the right edge

void FlappyUI::Fields(FieldList& f)
{
    f.FIELDS(CollectAnimationTime, _player, _coinIconPos, _boosterIconPos, _txtCoin, _txtEgg, _txtMeter, _boosterIcon);
    f("settingButton", _settingButton);
}

void FlappyUI::Created()
{
    _settingButtonPos = _settingButton->AnchoredPosition();
    _settingButton->SetAnchoredPosition({ParkedX, _settingButtonPos.Y});
}

void FlappyUI::PointerDown(PointerEvent&) { _player->Jump(); }

void FlappyUI::ResetUI()
{
    _counting.Kill();
    _txtCoin->SetText("0");
    ShowBoosters(0);
    ShowMetres(0);
}

void FlappyUI::ShowScore(int score)
{
    _txtCoin->SetText(std::to_string(score));
    _pop.Complete();
    _pop = Punch(*_coinIconPos, Property::Scale, {0.15f, 0.15f}, 0.25, 8, 0, {.Unscaled = true});
}

void FlappyUI::ShowMetres(int metres) { _txtMeter->SetText(_texts->GetText("Flappy_Metres", metres)); }
void FlappyUI::ShowBooster(PictureRef icon) { _boosterIcon->Shown = std::move(icon); }
void FlappyUI::ShowBoosters(int minutes) { _txtEgg->SetText(_texts->GetText("FullMinuteCountTitle", minutes)); }

void FlappyUI::CountBoosters(int from, int to)
{
    _counting.Kill();
    _counting = Animate(*this, float(from), float(to), 1, [this](float value) { ShowBoosters(int(value + 0.5f)); });
}

void FlappyUI::ShowPauseButton(bool shown)
{
    _slide.Kill();
    _slide = Slide(
        _settingButton->Owner(), {shown ? _settingButtonPos.X : ParkedX, _settingButtonPos.Y}, 0.5, {.Unscaled = true});
}
