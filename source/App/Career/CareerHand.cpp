#include "App/Career/CareerHand.h"
#include "App/Tour/Finger.h"
#include "Common/Dialogs/Spawnable.h"
#include "Common/Scenes/GameParent.h"
#include "Common/Scenes/MainMenuParent.h"
#include "Common/Scenes/SceneRoots.h"
#include "Gameplay/Merge/Visual/MergeGridView.h"
#include "Gameplay/UI/Tutorial/TutorialManager.h"
#include "Meta/Home/MainMenuSequencer.h"
#include "Meta/Home/Pager/MainMenu.h"

bool CareerHand::IsAtHome()
{
    const Ref<MainMenuParent> menu = _tour.Get<SceneRoots>().Menu;
    return menu && CanPress("Btn_Play") && !menu->Owner().In().Get<MainMenuSequencer>().IsRunning();
}

bool CareerHand::IsBoardWaiting()
{
    const Ref<GameParent> game = _tour.Get<SceneRoots>().Game;
    const GridView* board = game ? game->World().FindInChildren<GridView>() : nullptr;
    return board && board->IsActive() && board->Inited() && !board->IsGameEnded() && Sees("Hud") &&
           !Sees("OutOfMoveDialog");
}

std::vector<std::string> CareerHand::SeenScreens()
{
    std::vector<std::string> names;
    const ScreenState screen = _tour.Look();
    for (const Component* shown : _tour.Get<SceneTree>().Root().AllInChildren<SpawnableComponent>())
    {
        const std::string name = _tour.Get<ComponentTypes>().Get(typeid(*shown)).Name;
        const bool isScreen = name.ends_with("Dialog") || name.ends_with("Page");
        if (isScreen && screen.IsSeen(shown->Owner())) names.push_back(name);
    }
    const auto* pager = _tour.Get<SceneTree>().First<MainMenu>();
    if (pager && screen.IsSeen(pager->Owner())) names.push_back(pager->GetActiveTab());
    return names;
}

bool CareerHand::PressFirst(std::span<const std::string_view> names)
{
    const ScreenState screen = _tour.Look();
    for (std::string_view name : names)
        for (const SceneObject* object : screen.Find(name))
        {
            ScreenState::Aim aim = screen.AimAt(*object);
            if (!aim.Obstacle.empty()) aim = screen.AimAt(name);  // the button may lie inside it
            if (!aim.Obstacle.empty()) continue;
            Tap(screen.NameOf(*object), aim.Pixel);
            return true;
        }
    return false;
}

bool CareerHand::PressAny(std::string_view except)
{
    const ScreenState screen = _tour.Look();
    std::vector<SceneObject*> controls = screen.Controls();
    std::erase_if(
        controls, [&](const SceneObject* one) { return one->Name == except || !screen.AimAt(*one).Obstacle.empty(); });
    if (controls.empty()) return false;
    const SceneObject& chosen = *controls[Choose(controls.size())];
    Tap(screen.NameOf(chosen), screen.AimAt(chosen).Pixel);
    return true;
}

bool CareerHand::Follow(std::span<const std::string_view> names)
{
    constexpr int Tries = 6;
    for (std::string_view name : names)
    {
        for (int tries = 1; !Press(name); ++tries, _tour.Pass(0.5))
            if (tries == Tries) return false;
        _tour.Pass(1);
        _tour.Settle();
    }
    return true;
}

bool CareerHand::Fill(const std::string& field, const std::string& text)
{
    _tour.Settle();
    if (!CanPress(field)) return false;
    Do({"type", field, text});
    Do({"enter"});
    Press("Save");
    return true;
}

bool CareerHand::MergeTwins()
{
    const auto* board = _tour.Get<SceneTree>().First<MergeGridView>();
    if (!board) return false;
    std::vector<std::pair<Vector2Int, Vector2Int>> twins;
    for (const auto& from : board->GetCells())
        for (const auto& to : board->GetCells())
        {
            const PieceViewHandle one = from->Middle(), other = to->Middle();
            if (from != to && one && other && one->Id() == other->Id() && one->Id() != Core::PieceId::BlockMid)
                twins.emplace_back(one->Coord(), other->Coord());
        }
    // A lesson takes only the two items that it shows.
    const Core::LevelTutorial* lesson = board->Owner().In().Get<TutorialManager>().ActiveTutorial();
    if (lesson && lesson->IsDrag()) twins = {{lesson->HandInitCell, lesson->HandDestCell}};
    if (twins.empty()) return false;
    const auto [from, to] = twins[Choose(twins.size())];
    Do({"drag", Format("Tile_{0}_{1}", from.X, from.Y), Format("Tile_{0}_{1}", to.X, to.Y)});
    return true;
}

void CareerHand::TapAnywhere()
{
    const Vector2 share{float(10 + Choose(80)) / 100, float(10 + Choose(70)) / 100};  // below the bar at the top
    Finger(_tour).Tap(_tour.Get<Screen>().Size() * share);
}

void CareerHand::Do(std::initializer_list<std::string> step)
{
    const Words words(step.begin(), step.size());
    Log::Info("{0}{1}", Tour::StepMark, Joined(words));
    _tour.Do(words);
}

void CareerHand::Tap(const std::string& name, Vector2 pixel)
{
    Log::Info("{0}press {1}", Tour::StepMark, name);
    Finger(_tour).Tap(pixel);
}
