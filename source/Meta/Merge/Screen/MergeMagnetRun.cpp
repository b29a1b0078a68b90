#include "Meta/Merge/Screen/MergeMagnetRun.h"

#include "Common/Sound/AudioVolumeSettings.h"
#include "Engine/Sound/MixerKeys.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Gameplay/Merge/MergeMessages.h"
#include "Gameplay/Merge/MergeSettings.h"
#include "Meta/Areas/Character/EpisodeCharAnim.h"
#include "Meta/Merge/Screen/MergeEggPanel.h"
#include "Meta/Widgets/HoldButton.h"

void MergeMagnetRun::Created()
{
    Owner().Get<HoldButton>().OnHold.Subscribe(Life(), [this](bool isHeld) {
        if (!isHeld) StopMagnet();
        else if (Owner().Get<Button>().IsUsable()) StartMagnet();
    });
}

void MergeMagnetRun::StartMagnet()
{
    _btnAddEggDown = true;
    if (std::exchange(_magnetIsOn, true)) return;  // held again within the second that is being spent
    SilenceMenu(true);
    _useAnim->SetActive(true);
    _magnetSFXHandle = _magnetSFX->Play();

    const CancelToken run = _run.Begin();
    MagnetAddEgg(run).Forget();
    MagnetTimeHandler(run).Forget();
    _autoMerge->Publish({true});
}

Task<> MergeMagnetRun::MagnetAddEgg(CancelToken run)
{
    const int milliseconds = 1000 / std::max(1, _settings->AddEggPerSecond);
    while (true)
    {
        _eggPanel->AddEgg(true);
        co_await Delay(milliseconds / 1000.0, run);
    }
}

// The egg panel lets go of the button when the last second has been paid.
Task<> MergeMagnetRun::MagnetTimeHandler(CancelToken run)
{
    do {
        _eggPanel->SpendMagnetSecond().Forget();
        _character->PlayUseAnim();
        co_await Delay(1, run);
    } while (_btnAddEggDown);
    Stop();
}

void MergeMagnetRun::Stop()
{
    if (!std::exchange(_magnetIsOn, false)) return;
    _run.Cancel();
    _magnetSFXHandle.Stop();
    if (_useAnim) _useAnim->SetActive(false);
    SilenceMenu(false);
    _autoMerge->Publish({false});
}

// The volumes return to what the player has set: the mixer's own may still be on their way back from the last run.
void MergeMagnetRun::SilenceMenu(bool isSilent)
{
    constexpr double FadeSeconds = 1;
    for (const char* key : {MixerKey::Music, MixerKey::Sound})
        _volumes->SetVolume(key, isSilent ? 0 : _preferences->GetFloat(key, 1), FadeSeconds, false);
}

void MergeMagnetRun::Fields(FieldList& f) { f.FIELDS(_eggPanel, _character, _useAnim, _magnetSFX); }
