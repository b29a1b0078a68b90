/*
 * Describes one scripted step of a level as plain data: when it shows, its text, its marked cells
 * and the hand. Fields gives the names under which a step is stored.
 */
#pragma once
#include "Engine/Base/Vector.h"
#include "Engine/Base/Vector2Int.h"
#include <cstdint>
#include <string>
#include <vector>

namespace Core
{
struct TutorialCell
{
    bool Highlighted = false;
    bool Interactable = false;
};

// A type of its own and not an alias, so that FieldRules can be specialised for it and read it as
// a drawing.
struct TutorialCells : std::vector<std::vector<TutorialCell>>
{};  // [column][row]

// One scripted step of a level.
struct LevelTutorial
{
    enum class AnimType : uint8_t { SwipeLeft, SwipeRight, SwipeUp, SwipeDown, Tap, Drag };

    int MoveIndex = 0;  // the move at which it shows
    bool IsForced = false;
    std::string TextKey;
    Vector2 TextOffset;
    bool BoostersCanLaunchInPlace = true;
    TutorialCells Cells;
    bool ShowHand = false;
    Vector2Int HandInitCell, HandDestCell;
    AnimType HandAnimType{};

    // HandAnimType holds a value even when no hand is shown, so ShowHand has to be asked too.
    bool IsDrag() const { return ShowHand && HandAnimType == AnimType::Drag; }

    void Fields(auto& f)
    {
        f("MoveIndex", MoveIndex)("IsForced", IsForced)("TextKey", TextKey)("TextOffset", TextOffset);
        f("BoostersCanLaunchInPlace", BoostersCanLaunchInPlace)("Cells", Cells)("ShowHand", ShowHand);
        f("HandInitCell", HandInitCell)("HandAnimType", HandAnimType)("HandDestCell", HandDestCell);
    }
};
}  // namespace Core
