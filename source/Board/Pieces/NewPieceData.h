#pragma once
#include "Board/Pieces/PieceData.h"

namespace Core
{
// A piece to create, as the view shows it and the rollback repeats it.
struct NewPieceData
{
    static constexpr int NoWeightState = -2;

    PieceId Id{};
    PieceInstanceId InstanceId;
    Vector2Int Index;
    PieceLayer Layer{};
    bool UpdateTarget = false;  // the piece raises the goal of TargetPieceId
    bool IsCreateFake = false;  // a placeholder
    PieceId TargetPieceId{};
    std::optional<Vector2Int> Center;  // where its creation starts on the screen
    std::optional<PieceInstanceId> ParentInstanceId;
    int WeightState = NoWeightState;  // the board's spawn weights when it was drawn

    static NewPieceData FromPiece(const PieceData& piece, int weightState = NoWeightState);

    bool operator==(const NewPieceData& o) const
    {
        return Id == o.Id && Index == o.Index && Layer == o.Layer && InstanceId == o.InstanceId;
    }
    std::string ToString() const;
    void Fields(auto& f)
    {
        f("Id", Id)("InstanceId", InstanceId)("Index", Index)("Layer", Layer)("UpdateTarget", UpdateTarget);
        f("IsCreateFake", IsCreateFake)("TargetPieceId", TargetPieceId)("Center", Center);
        f("ParentInstanceId", ParentInstanceId)("WeightState", WeightState);
    }
};
}  // namespace Core
