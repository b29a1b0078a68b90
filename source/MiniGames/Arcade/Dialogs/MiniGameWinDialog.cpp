#include "MiniGames/Arcade/Dialogs/MiniGameWinDialog.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Image.h"
#include "MiniGames/Arcade/MiniGameVisit.h"
#include "MiniGames/Arcade/Widgets/ScoreLine.h"

void MiniGameWinDialog::Created()
{
    AnimatedDialog::Created();
    _button->AddListener([this] { CloseAnimated(); }, Life());
    _txtContent->SetText(_texts->GetText(_params.Content));
    _icon->Shown = _params.Picture;
}

void MiniGameWinDialog::Update()
{
    if (_params.Score) _txtScore->SetText(_texts->GetText("MiniGameScore", _params.Score->Shown()));
}

void MiniGameWinDialog::CloseAnimated()
{
    _visit->BackToMenu().Forget();
    CloseAnimatedAsync().Forget();
}

void MiniGameWinDialog::Fields(FieldList& f) { f.FIELDS(_button, _txtScore, _txtContent, _icon); }

Task<> PlayWinDialog(Component& game, MiniGameWinDialog::Params params)
{
    Scope& scene = game.Owner().In();
    auto& visit = scene.Get<MiniGameVisit>();
    visit.EndFreeRun();
    co_await Delay(1.2, game.Life());
    if (!visit.IsLeaving()) co_await scene.Get<MiniGameWinDialog::Factory>().Create(std::move(params));
}
