#include "App/Tour/Finger.h"
#include "App/Tour/TourSteps.h"
#include "Common/Controls/KeyNavigation.h"
#include "Engine/Base/CommandLine.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Interface/InputField.h"
#include "Engine/Interface/Pointer.h"
#include "Engine/Interface/ScrollView.h"

namespace
{
double DragSeconds(Words words, size_t index) { return index < words.size() ? CommandLine::Number(words[index]) : 0.3; }

void PressStep(Tour& tour, Words words) { Finger(tour).Press(words[0]); }

void TapStep(Tour& tour, Words words)
{
    Finger finger(tour);
    finger.Tap(finger.PixelOf(words[0]));
}

void DownStep(Tour& tour, Words words)
{
    Finger finger(tour);
    finger.Down(finger.PixelOf(words[0]));
}

void SlideStep(Tour& tour, Words words)
{
    Finger finger(tour);
    finger.MoveTo(finger.PixelOf(words[0]), DragSeconds(words, 1));
}

void UpStep(Tour& tour, Words) { Finger(tour).Up(); }

void HoldStep(Tour& tour, Words words)
{
    DownStep(tour, words);
    tour.Pass(CommandLine::Number(words[1]));
    Finger(tour).Up();
}

void DragStep(Tour& tour, Words words)
{
    Finger finger(tour);
    const Vector2 from = finger.PixelOf(words[0]), to = finger.PixelOf(words[1]);
    finger.Drag(from, to, DragSeconds(words, 2));
}

// The topmost list that a finger could scroll.
ScrollView* ReachableList(Tour& tour)
{
    const ScreenState screen = tour.Look();
    ScrollView* reached = nullptr;
    for (ScrollView* list : tour.Get<SceneTree>().Root().AllInChildren<ScrollView>())
    {
        if (!list->Vertical || !list->Content || !screen.IsSeen(list->Owner())) continue;
        const auto hits = tour.Get<Pointer>().HitAll(screen.PlaceOf(list->Owner()).Centre());
        if (!hits.empty() && hits.front()->FindInParents<ScrollView>() == list) reached = list;
    }
    return reached;
}

bool ScrollIntoMiddle(Tour& tour, const std::string& name)
{
    const ScreenState screen = tour.Look();
    for (const auto& found : {screen.Find(name), screen.FindScrolledAway(name)})
        for (const SceneObject* object : found)
        {
            auto* list = object->FindInParents<ScrollView>();
            const auto* place = object->Find<Rectangle>();
            if (!list || !place || !screen.IsSeen(list->Owner())) continue;
            list->Show(*place);
            tour.Step(2);
            return true;
        }
    return false;
}

// A long list makes its rows only when they come into sight, so it is leafed through from the top.
bool LeafThrough(Tour& tour, const std::string& name)
{
    const Ref<ScrollView> list = ReachableList(tour);
    if (!list) return false;
    const int pages = int(list->Content->Size().Y / (list->View().Size().Y / 2)) + 1;
    for (int page = 0; page <= pages && list; ++page)
    {
        list->SetNormalisedPosition({0, 1 - float(page) / float(pages)});
        tour.Step(2);
        if (ScrollIntoMiddle(tour, name)) return true;
    }
    return false;
}

void ScrollToStep(Tour& tour, Words words)
{
    constexpr double Seconds = 5;  // each look may leaf through a whole list
    const std::string& name = words[0];
    tour.Settle();
    tour.Await([&] { return ScrollIntoMiddle(tour, name) || LeafThrough(tour, name) ? "" : name + " is in no list"; },
        Seconds);
}

void TypeStep(Tour& tour, Words words)
{
    auto& keyboard = tour.Get<Keyboard>();
    Finger(tour).Press(words[0]);
    if (!keyboard.Focused()) throw std::runtime_error(words[0] + " does not open the keyboard");
    keyboard.Focused()->Set("");
    keyboard.Type(Joined(words.subspan(1)));
    tour.Step();
}

void EnterStep(Tour& tour, Words)
{
    if (!tour.Get<Keyboard>().Focused()) throw std::runtime_error("no field has the keyboard");
    tour.Get<Keyboard>().Submit();
    tour.Step();
}

void KeyStep(Tour& tour, Words words)
{
    static const std::map<std::string, Vector2> Arrows = {
        {"left", {-1, 0}}, {"right", {1, 0}}, {"up", {0, 1}}, {"down", {0, -1}}};
    auto& navigation = tour.Get<KeyNavigation>();
    tour.Settle();
    if (words[0] == "submit") navigation.Submit();
    else if (words[0] == "tab") navigation.Tab(false);
    else if (Arrows.contains(words[0])) navigation.Hold(Arrows.at(words[0]));
    else throw std::runtime_error("there is no key " + words[0]);
    navigation.Hold({});
    tour.Step(3);
}

// Like fingers on a wheel: the next notch comes before the list has followed the last.
void WheelStep(Tour& tour, Words words)
{
    const Vector2 pixel = Finger(tour).PixelOf(words[0]);
    const int notches = CommandLine::WholeNumber(words[1]);
    for (int i = 0; i < std::abs(notches); ++i)
    {
        tour.Get<Pointer>().Turn({0, notches > 0 ? 1.0f : -1.0f}, pixel);
        tour.Step(2);
    }
}

void ResizeStep(Tour& tour, Words words)
{
    tour.Get<Screen>().SetSize({float(CommandLine::Number(words[0])), float(CommandLine::Number(words[1]))});
    tour.Step(2);
}

void BackStep(Tour& tour, Words)
{
    tour.Settle();
    tour.Get<Pointer>().PressBack();
    tour.Step(2);
}
}  // namespace

std::span<const TourStep> FingerSteps()
{
    static constexpr TourStep Steps[] = {
        {"press NAME", PressStep},
        {"tap PLACE", TapStep},
        {"hold PLACE SECONDS", HoldStep},
        {"drag PLACE PLACE [SECONDS]", DragStep},
        {"down PLACE", DownStep},
        {"slide PLACE [SECONDS]", SlideStep},
        {"up", UpStep},
        {"scroll-to NAME", ScrollToStep},
        {"type NAME [TEXT...]", TypeStep},
        {"enter", EnterStep},
        {"key left|right|up|down|tab|submit", KeyStep},
        {"wheel PLACE NOTCHES", WheelStep},
        {"back", BackStep},
        {"resize WIDTH HEIGHT", ResizeStep},
    };
    return Steps;
}
