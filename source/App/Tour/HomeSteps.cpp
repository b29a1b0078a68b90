#include "App/Tour/Finger.h"
#include "App/Tour/TourSteps.h"
#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Progress/ZestlePassChestDialog.h"
#include "Common/Scenes/LoadingPanel.h"
#include "Common/Scenes/MainMenuParent.h"
#include "Common/Scenes/SceneRoots.h"
#include "Common/Tutorial/TutorialView.h"
#include "Meta/Home/MainMenuSequencer.h"

namespace
{
// Closes what the menu has opened by itself. A chest has no other way out than to be opened.
std::string DismissWhatIsOpen(Tour& tour)
{
    SceneObject& root = tour.Get<SceneTree>().Root();
    if (auto* tutorial = root.FindInChildren<TutorialView>())
    {
        tutorial->Dispose();
        return "a tutorial is shown";
    }
    if (root.FindInChildren<ZestlePassChestDialog>())
    {
        Finger(tour).Tap(Finger(tour).PixelOf("50%,70%"));
        return "the pass is being activated";
    }
    for (Button* button : tour.Get<SceneRoots>().Menu->Pages().AllInChildren<Button>())
        if (button->IsActive() && button->Owner().Name == "Btn_EnterChampion") button->Submit();
    const std::vector<SpawnableComponent*> open =
        tour.Get<SceneRoots>().Menu->Dialogs().AllInChildren<SpawnableComponent>();
    for (SpawnableComponent* shown : open)
    {
        if (!shown->IsActive()) continue;
        const std::string name = shown->Owner().Name;
        if (auto* dialog = dynamic_cast<AnimatedDialog*>(shown)) dialog->CloseAnimated();
        else Finger(tour).Tap(Finger(tour).PixelOf("50%,70%"));
        return name + " is open";
    }
    return {};
}

void HomeStep(Tour& tour, Words)
{
    constexpr double Patience = 90, RestTime = 0.5;  // seconds; the menu opens a little after it is shown
    double rested = 0;
    tour.Await(
        [&]() -> std::string {
            const double before = std::exchange(rested, 0);
            const Ref<MainMenuParent> menu = tour.Get<SceneRoots>().Menu;
            if (!menu || !menu->Pages().IsActive()) return "the menu is not shown";
            if (tour.Get<LoadingPanel>().IsActive()) return "the overlay is up";
            if (std::string open = DismissWhatIsOpen(tour); !open.empty()) return open;
            if (menu->Owner().In().Get<MainMenuSequencer>().IsRunning()) return "the menu's sequence is running";
            rested = before + 1.0 / Tour::FramesPerSecond;
            return rested < RestTime ? "the menu has only just opened" : "";
        },
        Patience);
}
}  // namespace

std::span<const TourStep> HomeSteps()
{
    static constexpr TourStep Steps[] = {{"home", HomeStep}};
    return Steps;
}
