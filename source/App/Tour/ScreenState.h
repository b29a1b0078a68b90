#pragma once
#include "Engine/Draw/Screen.h"
#include <unordered_map>
#include <unordered_set>

class Text;

// What a player sees in one frame. Good until the game moves on.
class ScreenState
{
public:
    explicit ScreenState(Scope& project);

    // "WinDialog/Continue", "Row[2]/Join", "Row[Roya]": each piece is the name of an object or the class of one of its
    // components, anywhere below the piece before it. Brackets pick the n-th, or those that show a text.
    std::vector<SceneObject*> Find(std::string_view name) const;
    std::vector<SceneObject*> FindScrolledAway(std::string_view name) const;  // also what lies beyond a list's edge
    std::string NameOf(const SceneObject& object) const;                      // one by which it is found

    bool IsSeen(const SceneObject& object) const { return _seen.contains(&object); }
    Bounds PlaceOf(const SceneObject& object) const { return _seen.at(&object); }  // with its children, in pixels
    std::vector<std::string> TextsIn(const SceneObject& object) const;             // as the game set them, unshaped
    static std::string Unshaped(const Text& text);

    const std::vector<Screen::Item>& Items() const { return _items; }  // those that are seen, the topmost last
    std::string Outline() const;                                       // a tree of names, classes and texts

    // Where a finger reaches a button, a switch or a field; else why it does not.
    struct Aim
    {
        Vector2 Pixel;
        std::string Obstacle;
    };
    Aim AimAt(std::string_view name) const;
    Aim AimAt(const SceneObject& control) const;
    std::optional<Vector2> UncoveredPixelOf(const SceneObject& control) const;  // it may be dead all the same
    std::vector<SceneObject*> Controls() const;  // all that are seen, whether they can be pressed or not
    std::string CoverAt(Vector2 pixel) const;    // the name of what takes a touch there; empty: nothing does

private:
    using Objects = std::vector<SceneObject*>;
    Objects Find(std::string_view name, bool mustBeSeen) const;
    const std::unordered_set<std::string_view>& SeenNames() const;
    void CollectNamed(const SceneObject& below, std::string_view name, bool mustBeSeen, Objects& found) const;
    void Pick(Objects& found, const std::string& choice) const;
    bool IsNamed(const SceneObject& object, std::string_view name) const;
    Objects ControlsOf(SceneObject& object) const;
    void AddToOutline(const SceneObject& object, int depth, std::string& outline) const;

    Scope& _project;
    const ComponentTypes& _types;
    SceneObject& _root;
    std::vector<Screen::Item> _items;
    std::unordered_map<const SceneObject*, Bounds> _seen;
    mutable std::unordered_set<std::string_view> _seenNames;  // of objects and classes; filled when first needed
};
