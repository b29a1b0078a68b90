#include "Gameplay/UI/LevelScene.h"
#include "Board/Pieces/BoardAssets.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/SceneTree.h"
#include "Engine/Scene/Template.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Gameplay/Pieces/Effects/PeriodicShake.h"
#include "Gameplay/Pieces/ItemsCollection.h"
#include "Gameplay/UI/CatalogueTests.h"
#include "Gameplay/UI/Character/CharacterManager.h"
#include "Gameplay/UI/GameplayCoreInstaller.h"
#include "Gameplay/UI/Hud.h"
#include "Gameplay/UI/InputController.h"
#include "Gameplay/UI/LevelCamera.h"
#include "Gameplay/UI/LevelsCollection.h"
#include "Gameplay/UI/Reporting/GameReportSender.h"
#include "Gameplay/UI/Sound/GameMusic.h"
#include "Gameplay/UI/Sound/IngameSoundManager.h"
#include "Gameplay/UI/TestPanels/SoundStackTest.h"
#include "Gameplay/UI/TestPanels/TestAudioSetting.h"
#include "Gameplay/UI/TestPanels/TestUiManager.h"
#include "Gameplay/Visual/Board.h"
#include "Gameplay/Visual/ParticleStartPos.h"

void AddLevelSceneComponents(ComponentTypes& types)
{
    types.Add<GameplayCoreInstaller>();
    types.Add<InputController>();
    types.Add<LevelCamera>();
    types.Add<IngameSoundManager>();
    types.Add<GameMusic>();
    types.Add<LevelsCollectionTest>();
    types.Add<ItemsDataCollectionTest>();
    types.Add<ItemsCollectionTest>();
    types.Add<TestAudioSetting>();
    types.Add<SoundStackTest>();
    types.Add<TestUiManager>();
    AddHudComponents(types);
}

static void AddCatalogues(Scope& scene, Assets& assets)
{
    SceneObject& tests = assets.Load<Template>("scenes/catalogue-tests")->Copy(scene, scene.Get<SceneTree>().Root());
    const std::string levels = tests.Get<LevelsCollectionTest>().ResolveData("settings/levels");
    scene.Add<LevelsCollection>(*assets.Load<LevelsCollection>(levels));
    scene.Add<Core::BoardAssets>(assets, tests.Get<ItemsDataCollectionTest>().ResolveData("board/pieces"));
    scene.Add<ItemsCollection>(assets, tests.Get<ItemsCollectionTest>().ResolveData(""));
}

void ComposeLevelScene(Scope& scene)
{
    auto& assets = scene.Get<Assets>();
    AddCatalogues(scene, assets);
    scene.Add<HistoryClock>();
    AddLevelTopics(scene);
    AddHudToScene(scene);
    SceneObject& root = assets.Load<Template>("scenes/Game")->Copy(scene, scene.Get<SceneTree>().Root());
    scene.Provide(*root.FindInChildren<LevelCamera>());
    // Blasts shake the camera. The board itself must keep still, or pieces that arrive meanwhile would lie beside their
    // cells.
    scene.Provide(*root.FindInChildren<PeriodicShake>());
    scene.Provide(*root.FindInChildren<GameMusic>());
    scene.Provide(*root.FindInChildren<ParticleStartPos>());
    auto& character = Need(root.FindInChildren<CharacterManager>(), "the level's character");
    scene.Provide(character);
    scene.Provide<ICharacterManager>(character);
    scene.Provide<IIngameSoundManager>(*root.FindInChildren<IngameSoundManager>());
    if (scene.Get<DevelopmentBuild>().Value) assets.Load<Template>("hud/test-panels")->Copy(scene, root);
}
