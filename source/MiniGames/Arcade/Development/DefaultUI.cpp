#include "MiniGames/Arcade/Development/DefaultUI.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/Template.h"
#include "MiniGames/Arcade/Development/MiniGameDefault.h"
#include "MiniGames/Arcade/Widgets/UiToolkitAnimator.h"

void DefaultUI::Fields(FieldList& f)
{
    f("Logic", _logic)("Center", _center)("Lost", _lost)("Tutorial", _tutorial)("lbl_tutorial", _lblTutorial);
    f("btn_retry", _btnRetry);
}

void DefaultUI::Created()
{
    auto retry = [this] {
        _lost->SetActive(false);
        _game->Retry();
    };
    for (const Ref<Button>& button : _btnRetry) button->AddListener(retry, Life());
}

void DefaultUI::SetLevel(const Template& logic)
{
    if (_game) _game->Owner().Destroy();
    for (SceneObject* drawn : std::vector(_center->Children())) drawn->Destroy();
    _lost->SetActive(false);
    _game = logic.Copy(Owner().In(), Owner()).Get<MiniGameDefault>();
    _game->Init(*_center);
    _lblTutorial->SetText(_texts->GetText(_game->Tutorial));
    ShowTutorial().Forget();
}

Task<> DefaultUI::ShowTutorial()
{
    const Ref<MiniGameDefault> game = _game;
    SceneObject& shown = _tutorial->Owner();
    shown.SetActive(true);
    co_await _tutorial->NextClick(Life());
    co_await UiToolkitAnimator::DoFade(shown, 0.2, 0).Done(Life());
    shown.SetActive(false);
    shown.Get<Group>().Opacity = 1;  // for the next game
    if (game) game->AfterTutorial();
}

void DefaultUI::OnLost() { _lost->SetActive(true); }
