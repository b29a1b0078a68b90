#pragma once
#include "Board/Changes/Changes.h"
#include "Board/Pieces/PieceId.h"
#include <optional>
#include <string>
#include <vector>

// A change as it is read from a report: what is needed to compare a replayed one with it.
struct RecordedChange
{
    std::string Type;  // "Core.FillChange, Game"
    std::vector<RecordedChange> SubChanges;
    Core::PlayStatus Status{};
    std::vector<Core::MoveData> Moves;  // of a fill
    std::optional<std::vector<Core::NewPieceData>> PiecesToCreate;

    bool IsOfKind(const Core::Change& change) const { return Type.starts_with("Core." + change.Name() + ","); }
    void Fields(auto& f)
    {
        f("$type", Type)("SubChanges", SubChanges)("Status", Status)("Moves", Moves)("PiecesToCreate", PiecesToCreate);
    }
};

// A move as it is read from a report.
struct RecordedStep
{
    Vector2Int From, To;  // the same for a tap
    std::optional<Core::PowerUpType> PowerUpType;
    std::optional<RecordedChange> LastChangeTree;  // the move before it, if that was still playing
    float TimeDelay = 0;                           // game seconds since the move before it

    void Fields(auto& f)
    {
        f("From", From)("To", To)("PowerUpType", PowerUpType)("LastChangeTree", LastChangeTree)("TimeDelay", TimeDelay);
    }
};
