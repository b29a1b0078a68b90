#include "App/Tour/ScreenState.h"
#include "App/Tour/TextPattern.h"
#include "Common/Dialogs/Spawnable.h"
#include "Common/Sound/PlayAudioOnClick.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Base/ParseNumber.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Group.h"
#include "Engine/Interface/InputField.h"
#include "Engine/Interface/Pointer.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/Slider.h"
#include "Engine/Interface/Toggle.h"

namespace
{
constexpr float FaintestSeen = 0.05f;
constexpr float LeastSeen = 0.5f;  // pixels: by a rounding error, the page beside the screen may reach into it

Bounds PixelsOf(const Screen::Item& item) { return item.Place.Around(item.Of->LocalExtent()).Common(item.Clip); }

bool TakesPresses(const SceneObject& object)
{
    return std::ranges::any_of(object.Components(), [](const auto& one) {
        return one->IsActive() && (dynamic_cast<IPointerClick*>(one.get()) || dynamic_cast<IPointerDown*>(one.get()));
    });
}

SceneObject* ControlAround(SceneObject* object)
{
    while (object && !TakesPresses(*object)) object = object->Parent();
    return object;
}

template <class Control> bool IsSwitchedOff(const SceneObject& object)
{
    const auto* control = object.Find<Control>();
    return control && !control->Interactable;
}

// A plain button without listeners, unless another component beside it takes the press.
bool IsUnwired(const SceneObject& control)
{
    Button* button = control.Find<Button>();
    if (!button || typeid(*button) != typeid(Button) || button->HasListeners()) return false;
    return std::ranges::none_of(control.All<Component>(), [&](Component* other) {
        const bool takesPress = dynamic_cast<IPointerClick*>(other) || dynamic_cast<IPointerDown*>(other);
        return takesPress && other != button && !dynamic_cast<PlayAudioOnClick*>(other);
    });
}

std::string WhyDead(const SceneObject& control)
{
    if (IsSwitchedOff<Button>(control) || IsSwitchedOff<Toggle>(control) || IsSwitchedOff<Slider>(control) ||
        IsSwitchedOff<InputField>(control))
        return "it is not interactable";
    if (!Group::Allows(control)) return "a group around it is not interactable";
    return IsUnwired(control) ? "nobody listens to it" : "";
}

// Rows that are used again stand in the tree in any order, so those of a list are counted from the top.
std::vector<SceneObject*> ChildrenInOrder(const SceneObject& object)
{
    std::vector<SceneObject*> children = object.Children();
    const auto* list = children.size() > 1 ? object.FindInParents<ScrollView>() : nullptr;
    if (list && list->Vertical && list->Content && &list->Content->Owner() == &object)
        std::ranges::stable_sort(children, std::greater(), [](SceneObject* row) { return row->LocalPosition().Y; });
    return children;
}

// The end of the first piece of a name. A text in brackets may hold a slash, as in "Bar[3/10]".
size_t EndOfPiece(std::string_view name)
{
    const size_t stop = name.find_first_of("/[");
    if (stop == name.npos || name[stop] == '/') return std::min(stop, name.size());
    const size_t closing = name.find(']', stop);
    if (closing == name.npos) throw std::runtime_error("a bracket is not closed");
    return closing + 1;
}
}  // namespace

ScreenState::ScreenState(Scope& project)
    : _project(project), _types(project.Get<ComponentTypes>()), _root(project.Get<SceneTree>().Root())
{
    auto& screen = project.Get<Screen>();
    for (const Screen::Item& item : screen.Arrange())
    {
        if (item.Opacity < FaintestSeen || item.Place.Scale() == 0) continue;
        const auto* text = dynamic_cast<const Text*>(item.Of);
        if (text && (text->Value.empty() || text->Tint.A < FaintestSeen)) continue;
        const Bounds pixels = PixelsOf(item).Common({{}, screen.Size()});
        if (std::min(pixels.Size().X, pixels.Size().Y) < LeastSeen) continue;
        _items.push_back(item);
        for (const SceneObject* object = &item.Of->Owner(); object; object = object->Parent())
        {
            Bounds& place = _seen.try_emplace(object, pixels).first->second;
            place = place.With(pixels);
        }
    }
}

// ---- names ----

std::vector<SceneObject*> ScreenState::Find(std::string_view name) const { return Find(name, true); }
std::vector<SceneObject*> ScreenState::FindScrolledAway(std::string_view name) const { return Find(name, false); }

ScreenState::Objects ScreenState::Find(std::string_view name, bool mustBeSeen) const
{
    Objects found{&_root};
    while (!name.empty())
    {
        const std::string_view piece = name.substr(0, EndOfPiece(name));
        const size_t bracket = piece.find('[');
        if (mustBeSeen && !SeenNames().contains(piece.substr(0, bracket))) return {};
        for (SceneObject* outer : std::exchange(found, {}))
            CollectNamed(*outer, piece.substr(0, bracket), mustBeSeen, found);
        if (bracket != piece.npos) Pick(found, std::string(piece.substr(bracket + 1, piece.size() - bracket - 2)));
        name.remove_prefix(std::min(piece.size() + 1, name.size()));
    }
    return found;
}

// Careers and monkeys mostly ask for what is not there, and are spared the walk through the tree.
const std::unordered_set<std::string_view>& ScreenState::SeenNames() const
{
    if (!_seenNames.empty()) return _seenNames;
    for (const auto& [object, place] : _seen)
    {
        _seenNames.insert(object->Name);
        for (const auto& component : object->Components())
        {
            const Component& one = *component;
            _seenNames.insert(_types.Get(typeid(one)).Name);
        }
    }
    return _seenNames;
}

void ScreenState::CollectNamed(const SceneObject& below, std::string_view name, bool mustBeSeen, Objects& found) const
{
    for (SceneObject* child : ChildrenInOrder(below))
    {
        if (mustBeSeen ? !IsSeen(*child) : !child->IsActive()) continue;
        if (IsNamed(*child, name) && std::ranges::find(found, child) == found.end()) found.push_back(child);
        CollectNamed(*child, name, mustBeSeen, found);
    }
}

bool ScreenState::IsNamed(const SceneObject& object, std::string_view name) const
{
    return object.Name == name || std::ranges::any_of(object.Components(), [&](const auto& component) {
        const Component& one = *component;
        return _types.Get(typeid(one)).Name == name;
    });
}

void ScreenState::Pick(Objects& found, const std::string& choice) const
{
    if (const auto number = ParseNumber<size_t>(choice))
    {
        found = *number >= 1 && *number <= found.size() ? Objects{found[*number - 1]} : Objects{};
        return;
    }
    const std::string words[] = {choice.substr(choice.starts_with('='))};  // "=7" is the text 7, not the seventh
    const TextPattern pattern(words, _project.Get<Language>());
    std::erase_if(found, [&](SceneObject* object) {
        return std::ranges::none_of(TextsIn(*object), [&](const std::string& text) { return pattern.Matches(text); });
    });
}

std::string ScreenState::NameOf(const SceneObject& object) const
{
    const SceneObject* parent = object.Parent();
    if (!parent || parent == &_root) return object.Name;
    const Component* dialog = parent->FindInParents<SpawnableComponent>();
    const std::string name = (dialog ? _types.Get(typeid(*dialog)).Name : parent->Name) + "/" + object.Name;
    const Objects namesakes = Find(name);
    const auto own = std::ranges::find(namesakes, &object);
    if (namesakes.size() < 2 || own == namesakes.end()) return name;
    return Format("{0}[{1}]", name, own - namesakes.begin() + 1);
}

// ---- texts ----

std::string ScreenState::Unshaped(const Text& text)
{
    const auto* scrivo = text.Owner().Find<Scrivo>();
    return scrivo && !scrivo->GetText().empty() ? scrivo->GetText() : text.Value;
}

std::vector<std::string> ScreenState::TextsIn(const SceneObject& object) const
{
    std::vector<std::string> texts;
    for (const Text* text : object.AllInChildren<Text>())
        if (std::ranges::find(_items, text, &Screen::Item::Of) != _items.end()) texts.push_back(Unshaped(*text));
    return texts;
}

std::string ScreenState::Outline() const
{
    std::string outline;
    for (const SceneObject* child : _root.Children()) AddToOutline(*child, 0, outline);
    return outline;
}

// Only what leads to a text or a control is listed: a board's pieces would bury the rest.
void ScreenState::AddToOutline(const SceneObject& object, int depth, std::string& outline) const
{
    if (!IsSeen(object)) return;
    std::string below;
    for (const SceneObject* child : ChildrenInOrder(object)) AddToOutline(*child, depth + 1, below);
    const auto* text = object.Find<Text>();
    const bool isControl = TakesPresses(object);
    if (below.empty() && !text && !isControl) return;

    outline += std::string(size_t(depth) * 2, ' ') + object.Name;
    if (const Component* dialog = object.Find<SpawnableComponent>())
        outline += " (" + _types.Get(typeid(*dialog)).Name + ")";
    if (text) outline += "  \"" + TextPattern::Plain(Unshaped(*text)) + "\"";
    if (isControl) outline += AimAt(object).Obstacle.empty() ? "  <press>" : "  <blocked>";
    outline += "\n" + below;
}

// ---- pressing ----

std::vector<SceneObject*> ScreenState::Controls() const
{
    Objects controls;
    for (const Screen::Item& item : _items)
    {
        SceneObject* control = ControlAround(&item.Of->Owner());
        if (control && std::ranges::find(controls, control) == controls.end()) controls.push_back(control);
    }
    return controls;
}

// The object itself, else the controls inside it, else the one around it.
ScreenState::Objects ScreenState::ControlsOf(SceneObject& object) const
{
    if (TakesPresses(object)) return {&object};
    Objects inside = Controls();
    std::erase_if(inside, [&](const SceneObject* control) {
        while (control && control != &object) control = control->Parent();
        return !control;
    });
    if (SceneObject* around = ControlAround(&object); around && inside.empty()) return {around};
    return inside;
}

ScreenState::Aim ScreenState::AimAt(std::string_view name) const
{
    const Objects named = Find(name);
    if (named.empty()) return {{}, std::string(name) + " is not on the screen"};

    Aim aim{{}, std::string(name) + " is no button; tap touches anything"};
    std::vector<std::string> reached;
    Objects tried;
    for (SceneObject* object : named)
        for (SceneObject* control : ControlsOf(*object))
        {
            if (std::ranges::find(tried, control) != tried.end()) continue;
            tried.push_back(control);
            const Aim own = AimAt(*control);
            if (reached.empty()) aim = own;
            if (own.Obstacle.empty()) reached.push_back(NameOf(*control));
        }
    if (reached.size() > 1) aim.Obstacle = std::string(name) + " could mean " + Joined(reached, " or ");
    return aim;
}

std::optional<Vector2> ScreenState::UncoveredPixelOf(const SceneObject& control) const
{
    static constexpr Vector2 Spots[] = {{0.5f, 0.5f}, {0.25f, 0.5f}, {0.75f, 0.5f}, {0.5f, 0.25f}, {0.5f, 0.75f}};
    const Bounds place = PlaceOf(control);
    for (Vector2 spot : Spots)
    {
        const Vector2 pixel = place.Min + place.Size() * spot;
        const Objects hits = _project.Get<Pointer>().HitAll(pixel);
        if (!hits.empty() && ControlAround(hits.front()) == &control) return pixel;
    }
    return {};
}

ScreenState::Aim ScreenState::AimAt(const SceneObject& control) const
{
    if (const std::optional<Vector2> pixel = UncoveredPixelOf(control))
    {
        if (_project.Get<Pointer>().IsLateTap(*pixel)) return {*pixel, NameOf(control) + " has just opened"};
        const std::string whyDead = WhyDead(control);
        return {*pixel, whyDead.empty() ? "" : NameOf(control) + " is dead: " + whyDead};
    }
    const Bounds place = PlaceOf(control);
    const std::string cover = CoverAt(place.Centre());
    return {place.Centre(), NameOf(control) + (cover.empty() ? " lets touches through" : " is covered by " + cover)};
}

std::string ScreenState::CoverAt(Vector2 pixel) const
{
    const Objects hits = _project.Get<Pointer>().HitAll(pixel);
    return hits.empty() ? "" : NameOf(*hits.front());
}
