#include "MiniGames/Arcade/Development/MiniGameScriptable.h"
#include "Common/Controls/BaseBoard.h"
#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Scenes/MainMenuParent.h"
#include "Common/Scenes/VelmoraScenes.h"
#include "Common/ShellMessages.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "MiniGames/Arcade/Dialogs/Thumbnail.h"
#include "MiniGames/Arcade/MiniGameScene.h"
#include "MiniGames/Arcade/MiniGameVisit.h"

SDictionary<std::string, MiniGameRef> MiniGameScriptable::Games(const MiniGameCatalogue& catalogue)
{
    SDictionary<std::string, MiniGameRef> games;
    for (const auto& [name, game] : catalogue.MiniGamesData) games.Add(NameOf(name), game);
    for (const auto& [name, game] : catalogue.DevelopmentGames) games.Add(name, game);
    return games;
}

void MiniGameScriptable::Show(Scope& scene)
{
    const auto* game = scene.Find<MiniGameFrame>();
    SceneObject& dialogs = game ? game->Dialogs() : scene.Get<SceneRoots>().Menu->Dialogs();
    scene.Get<Assets>().Load<Template>("mini-games/launcher")->Copy(dialogs.In(), dialogs);
}

void MiniGameScriptable::Created()
{
    _list->Show<Button>(Games(*_catalogue), [this](Button& row, const auto& entry) {
        row.Owner().Child("Label")->template Get<Scrivo>().SetText(_texts->GetText(entry.second->Title, entry.first));
        row.Owner().Child("Note")->template Get<Scrivo>().SetText(entry.first);  // what --mini-game takes
        ShowThumbnail(*entry.second, *row.Owner().Child("Icon"));
        row.AddListener([this, game = entry.second] { _visit->Enter(game).Forget(); }, Life());
    });
    _btnClose->AddListener([this] { Owner().Destroy(); }, Life());
    _menuOpened->Subscribe(Life(), [this](const MenuOpened&) { KeepMenuQuiet(); });
    KeepMenuQuiet();
}

// Its lessons and dialogs would open over the list.
void MiniGameScriptable::KeepMenuQuiet() { _stateChanged->Publish({true}); }

void MiniGameScriptable::Fields(FieldList& f) { f.FIELDS(_list, _btnClose); }

Task<> LaunchMiniGame(Scope& project, std::string name)
{
    const auto games = MiniGameScriptable::Games(project.Get<MiniGameCatalogue>());
    if (name != "list" && !games.contains(name))
    {
        std::string known = "list";
        for (const auto& game : games) known += ", " + game.first;
        throw std::runtime_error("There is no mini-game " + name + "; there are: " + known);
    }
    if (name != "list") co_return co_await project.Get<MiniGameVisit>().Enter(games.Or(name, nullptr));

    co_await project.Get<VelmoraScenes>().LoadMenu(false);
    MiniGameScriptable::Show(project);
}
