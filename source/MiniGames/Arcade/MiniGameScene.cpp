#include "MiniGames/Arcade/MiniGameScene.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Scenes/SceneRoots.h"
#include "Engine/Draw/Camera.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Interface/Canvas.h"
#include "Engine/Physics/Physics.h"
#include "MiniGames/Arcade/Dialogs/MiniGameReplayDialog.h"
#include "MiniGames/Arcade/Dialogs/MiniGameTryAgainDialog.h"
#include "MiniGames/Arcade/MiniGameBehaviour.h"
#include "MiniGames/Arcade/MiniGameVisit.h"
#include "MiniGames/Arcade/MiniGamesCollection.h"

void MiniGameFrame::Init(MiniGameVisit& visit, Screen& screen)
{
    _visit = &visit;
    _screen = &screen;
}

void MiniGameFrame::Created()
{
    OnPress(*_btnExit, [this] { return Leave(); });
    const float scale = Canvas::ScaleOn(_screen->Size());
    for (const auto& dialog : _prepared) _screen->Expect(dialog->Root(), {{scale, 0}, {0, scale}, {}});
}

Task<> MiniGameFrame::Leave()
{
    auto* game = Owner().FindInChildren<MiniGameBehaviour>();
    return game && game->IsPrizeDue() ? game->PlayTryAgain() : _visit->GiveUp();
}

void MiniGameFrame::Fields(FieldList& f)
{
    f("_camera", _camera)("_dialogs", _dialogs)("_btnExit", _btnExit)("_prepared", _prepared);
}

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
    BindTemplateAsync<MiniGameReplayDialog>(scene, "mini-games/replay", frame.Dialogs());
    BindTemplateAsync<MiniGameTryAgainDialog>(scene, "mini-games/prize", frame.Dialogs());

    SceneObject& played = *game->Game.InstantiateAsset(scene, root.Get<MiniGameParent>().Parent());
    if (played.FindInChildren<Camera>()) frame.DeactivateCamera();
}
