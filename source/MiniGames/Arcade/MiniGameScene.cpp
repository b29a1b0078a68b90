#include "MiniGames/Arcade/MiniGameScene.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Scenes/LoadingPanel.h"
#include "Common/Scenes/MiniGameParent.h"
#include "Engine/Draw/Camera.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Interface/Canvas.h"
#include "Engine/Physics/Physics.h"
#include "MiniGames/Arcade/Dialogs/MiniGameLeaveDialog.h"
#include "MiniGames/Arcade/Dialogs/MiniGameReplayDialog.h"
#include "MiniGames/Arcade/Dialogs/MiniGameTryAgainDialog.h"
#include "MiniGames/Arcade/Dialogs/MiniGameWinDialog.h"
#include "MiniGames/Arcade/MiniGameBehaviour.h"
#include "MiniGames/Arcade/MiniGameVisit.h"
#include "MiniGames/Arcade/MiniGamesCollection.h"

void MiniGameFrame::Created()
{
    OnPress(*_btnExit, [this] { return Leave(); });
    const float scale = Canvas::ScaleOn(_screen->Size());
    for (const auto& dialog : _prepared) _screen->Expect(dialog->Root(), {{scale, 0}, {0, scale}, {}});
}

Task<> MiniGameFrame::Uncovered()
{
    co_await WaitWhile([this] { return _loading->IsActive(); }, Life());
}

Task<> MiniGameFrame::Leave()
{
    if (_visit->IsOnTheWay()) co_return;
    auto* game = Owner().FindInChildren<MiniGameBehaviour>();  // none: it is played for no prize
    if (game && game->IsUndecided())
    {
        _question = AskToLeave(*game);
        if (!co_await _question) co_return game->Stayed();
    }
    if (game && game->IsPrizeDue()) co_await game->PlayTryAgain();
    else _visit->GiveUp().Forget();
}

// A run that is decided in this very frame ends the question: its own dialog could not open while time stands still.
Task<bool> MiniGameFrame::AskToLeave(const MiniGameBehaviour& game)
{
    using Choice = MiniGameLeaveDialog::Choice;
    const Ref<MiniGameLeaveDialog> dialog = co_await Owner().In().Get<MiniGameLeaveDialog::Factory>().Create();
    const Pause pause(Owner().Loop());
    co_await WaitWhile([dialog, &game] { return dialog->Chosen() == Choice::None && game.IsUndecided(); }, Life());
    const bool leaves = dialog->Chosen() == Choice::Leave;
    dialog->Dispose();
    co_return leaves;
}

void MiniGameFrame::Fields(FieldList& f) { f.FIELDS(_camera, _dialogs, _btnExit, _prepared); }

void ComposeMiniGameScene(Scope& scene)
{
    const MiniGameRef game = scene.Get<MiniGamesCollection>().GetGame();
    if (!game || !game->Game.IsValid()) throw std::runtime_error("Couldnt get current game");

    scene.Add<Physics>(scene.Loop());
    SceneObject& root =
        scene.Get<Assets>().Load<Template>("scenes/MiniGame")->Copy(scene, scene.Get<SceneTree>().Root());
    auto& frame = root.Get<MiniGameFrame>();
    scene.Provide(frame);
    scene.Add<MiniGameData>(*game);
    BindTemplateAsync<MiniGameLeaveDialog>(scene, "mini-games/leave", frame.Dialogs());
    BindTemplateAsync<MiniGameReplayDialog>(scene, "mini-games/replay", frame.Dialogs());
    BindTemplateAsync<MiniGameTryAgainDialog>(scene, "mini-games/prize", frame.Dialogs());
    BindTemplateAsync<MiniGameWinDialog>(scene, "mini-games/win", frame.Dialogs());

    SceneObject& played = *game->Game.InstantiateAsset(scene, root.Get<MiniGameParent>().Parent());
    if (played.FindInChildren<Camera>()) frame.DeactivateCamera();
}
