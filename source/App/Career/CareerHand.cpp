#include "App/Career/CareerHand.h"
#include "App/Tour/Finger.h"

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
