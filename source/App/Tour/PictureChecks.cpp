#include "App/Tour/PictureChecks.h"
#include "App/Tour/TextPattern.h"
#include "Engine/Draw/Text.h"
#include "Engine/Interface/Canvas.h"
#include "Engine/Interface/ScrollView.h"

namespace
{
constexpr float AllowedOverhang = 2;  // units
constexpr float AirOfLine = 0.35f;    // the share of a line's height that lies above and below its letters

std::string FaultOfText(const Text& text)
{
    if (ScreenState::Unshaped(text).find("{0}") != std::string::npos) return "has a place that was not filled";
    const Vector2 taken = text.Measure(), beyond = taken - text.Box;
    const float air = AirOfLine * taken.Y / float(text.LineStarts().size());
    if ((text.Box.X > 0 && beyond.X > AllowedOverhang) || (text.Box.Y > 0 && beyond.Y > AllowedOverhang + air))
        return Format("leaves its box: it takes {0:0}x{1:0} of {2:0}x{3:0}", taken.X, taken.Y, text.Box.X, text.Box.Y);
    if (text.FitSize && text.SplitsWords()) return "has a word that is too long for its box";
    return "";
}

// What a finger can scroll into reach, and what fills the screen, is never outside.
bool LeavesSafeArea(const SceneObject& control, const Bounds& safeArea)
{
    const auto* rectangle = control.Find<Rectangle>();
    if (!rectangle || !control.FindInParents<Canvas>()) return false;
    if (const auto* list = control.FindInParents<ScrollView>(); list && list->Vertical) return false;

    const Vector2 from = ToInside(control, safeArea.Min), to = ToInside(control, safeArea.Max);
    const Bounds safe = Bounds{from, from}.With({to, to}), own = rectangle->Inside();
    if (own.Size().Y >= safe.Size().Y) return false;
    if (own.Min.Y < safe.Min.Y - AllowedOverhang || own.Max.Y > safe.Max.Y + AllowedOverhang) return true;
    const bool leavesSides = own.Min.X < safe.Min.X - AllowedOverhang || own.Max.X > safe.Max.X + AllowedOverhang;
    return leavesSides && own.Size().X < safe.Size().X && !control.FindInParents<ScrollView>();
}
}  // namespace

std::vector<std::string> CheckPicture(const ScreenState& screen, Bounds safeArea)
{
    std::vector<std::string> faults;
    for (const Screen::Item& item : screen.Items())
    {
        const auto* text = dynamic_cast<const Text*>(item.Of);
        if (const std::string fault = text ? FaultOfText(*text) : ""; !fault.empty())
            faults.push_back(Format("the text \"{0}\" of {1} {2}", TextPattern::Plain(ScreenState::Unshaped(*text)),
                screen.NameOf(text->Owner()), fault));
    }
    for (const SceneObject* control : screen.Controls())
        if (LeavesSafeArea(*control, safeArea) && screen.AimAt(*control).Obstacle.empty())
            faults.push_back(screen.NameOf(*control) + " reaches outside the safe area");
    return faults;
}
