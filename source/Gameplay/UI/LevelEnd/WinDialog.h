#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Sound/AudioPlayer.h"
#include "Common/Text/Scrivo.h"

class HudServices;

// What the player has won, and the way back to the menu.
class WinDialog : public AnimatedUIAsync<WinDialog>
{
public:
    void Started() override;
    void Destroyed() override;
    void Fields(FieldList& f) override;

private:
    std::string Subtitle() const;
    Task<> ShowTitles();
    void ShowPrizes();
    void CountUp(const Ref<Scrivo>& text, int to);
    Task<> PlaySound(CancelToken token);
    void CancelAudio();
    void OnContinueClicked();

    Ref<Button> _btnContinue;
    Ref<Scrivo> _titleJuicer, _subTitleJuicer;  // revealed letter by letter
    Ref<Scrivo> _txtCoins, _txtStars;
    Ref<SceneObject> _prizes, _coinPrize, _starPrize;  // hidden when a level brings none
    std::vector<Ref<SceneObject>> _stars;              // as many as were won are shown
    AssetRef<AudioPlayer> _startSFX, _loopSFX;
    Service<HudServices> _services;
    AudioHandle _audioHandle, _loopHandle;
    CancelSource _sound;
};
