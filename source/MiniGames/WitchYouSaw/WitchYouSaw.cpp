#include "MiniGames/WitchYouSaw/WitchYouSaw.h"
#include "Common/Sound/AudioPlayer.h"
#include "Engine/Data/Random.h"
#include "Engine/Interface/Group.h"
#include "Engine/Motion/Tween.h"
#include "MiniGames/Arcade/EffectableButton.h"
#include "MiniGames/Arcade/MiniGameScene.h"
#include "MiniGames/Arcade/Widgets/ScoreLine.h"

void WitchYouSaw::Fields(FieldList& f)
{
    MiniGameBehaviour::Fields(f);
    f.FIELDS(DidntSaw, _sawQuestion, _didntSawQuestion, _txtRound, _rightSound, _wrongSound, _curtainSound);
    f("data", _data)("Images", _images)("Curtain", _curtain)("ButtonsHolder", _buttonsHolder)("Buttons", _buttons);
}

void WitchYouSaw::Retry()
{
    MiniGameBehaviour::Retry();
    _curtain->Opacity = 1;
    _buttonsHolder->Opacity = 0;
    _round = 0;
    NextRound().Forget();
}

Task<> WitchYouSaw::NextRound()
{
    constexpr double Uncovering = 0.1, Covering = 1;
    co_await _frame->Uncovered();
    const WitchYouSawRound round = _data.Round(_round++);
    _txtRound->Show(_round);
    const bool didntSaw = DidntSaw || round.DidntSaw;
    const WitchYouSawDeal deal =
        _data.Deal(*_random, round.ImageCount, int(_images.size()), int(_buttons.size()), didntSaw);
    for (size_t i = 0; i < _images.size(); ++i) _images[i]->Shown = _data.Sprites[size_t(deal.Shown[i])];

    _buttonsFade.Kill();
    Fade(*_buttonsHolder, 0, Uncovering, {.Curve = OutExpo});
    co_await Fade(*_curtain, 0, Uncovering, {.Curve = OutExpo}).Done(Life());
    co_await Delay(round.ShowingTime, Life());

    _curtainSound->Play();
    co_await Fade(*_curtain, 1, Covering, {.Curve = OutExpo}).Done(Life());
    Ask(deal, didntSaw);
    _buttonsFade = Fade(*_buttonsHolder, 1, Covering, {.Curve = OutExpo});
}

void WitchYouSaw::Ask(const WitchYouSawDeal& deal, bool didntSaw)
{
    _isAsking = true;
    _sawQuestion->SetActive(!didntSaw);
    _didntSawQuestion->SetActive(didntSaw);
    for (int id = 0; id < std::ssize(_buttons); ++id)
    {
        const PictureRef& picture = _data.Sprites[size_t(deal.Answers[size_t(id)])];
        _buttons[size_t(id)]->Set(picture, id, [this, right = deal.CorrectAnswer](EffectableButton& button) {
            if (!std::exchange(_isAsking, false)) return;
            (button.ID == right ? OnAnswered(button) : OnAnsweredWrong(button)).Forget();
        });
    }
}

Task<> WitchYouSaw::OnAnswered(EffectableButton& button)
{
    _rightSound->Play();
    co_await button.PlayCorrect();
    AddScore(_data.Round(_round).Reward);
    co_await NextRound();
}

// The curtain lifts once more, so that the player sees who was there.
Task<> WitchYouSaw::OnAnsweredWrong(EffectableButton& button)
{
    EarnPrize();
    _wrongSound->Play();
    Fade(*_curtain, 0, 0.2);
    co_await button.PlayError();
    co_await Delay(0.8, Life());
    co_await PlayTryAgain();
}
