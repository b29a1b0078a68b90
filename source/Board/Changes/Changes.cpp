#include "Board/Changes/Changes.h"
#include "Board/Grid/GridSnapshot.h"
#include <algorithm>

namespace Core
{
NewPieceData NewPieceData::FromPiece(const PieceData& piece, int weightState)
{
    NewPieceData data{.Id = piece.Id, .InstanceId = piece.UniqueId, .Index = piece.Coord, .Layer = piece.Layer};
    if (piece.HasRoot()) data.ParentInstanceId = piece.RootPiece;
    data.WeightState = weightState;
    if (const InstantiateOnDestroyData* rule = piece.InstantiateOnDestroy())
    {
        data.UpdateTarget = rule->UpdateTargetOnInstantiate;
        data.TargetPieceId = rule->TargetPieceId;
    }
    return data;
}

std::string NewPieceData::ToString() const
{
    return "Id: " + NameOf(Id) + ", Index: " + Index.ToString() + ", Layer: " + NameOf(Layer) +
           ", InstanceId: " + InstanceId.ToString() + ", IsCreateFake: " + (IsCreateFake ? "True" : "False") +
           ", Center: " + (Center ? Center->ToString() : std::string());
}

std::vector<PiecePointer> SwapChange::Pieces() const
{
    std::vector<PiecePointer> pieces;
    auto add = [&](const PiecePointer& piece) {
        if (std::find(pieces.begin(), pieces.end(), piece) == pieces.end()) pieces.push_back(piece);
    };
    if (Swaps)
        for (const SwapData& swap : *Swaps)
        {
            add(swap.From);
            add(swap.To);
        }
    return pieces;
}

std::vector<PiecePointer> ShuffleChange::MovedPieces() const
{
    std::vector<PiecePointer> pieces;
    for (const SwapData& swap : *Swaps)
        if (swap.From.Id != swap.To.Id) pieces.insert(pieces.end(), {swap.From, swap.To});
    return pieces;
}

std::vector<DestroyChange*> MoveData::DestroyChanges() const
{
    std::vector<DestroyChange*> related;
    for (DestroyChange* change : Destructions)
        if (std::ranges::any_of(change->GetAllPiecesToCreate(), [this](const NewPieceData& piece) {
                return piece.Index == Destination && piece.Layer == PieceLayer::Middleground;
            }))
            related.push_back(change);
    return related;
}

std::string MoveData::ToString() const
{
    return "PieceToMove: " + PieceToMove.ToString() + ", Destination: " + Destination.ToString() +
           ", Status: " + NameOf(Status);
}

FillChange::FillChange(ChangeMemory& memory, std::shared_ptr<const GridSnapshot> gridBeforeChange)
    : ChangeOf(memory), Moves(&memory), PiecesToCreate(&memory), _gridBeforeChange(gridBeforeChange.get())
{
    Moves.reserve(32);
    PiecesToCreate.reserve(8);
    memory.Keep(std::move(gridBeforeChange));
}

void FillChange::AddDestroyChanges(MoveData& move, std::span<DestroyChange* const> changes)
{
    auto* copy = static_cast<DestroyChange**>(Memory().allocate(changes.size_bytes() + 1, alignof(DestroyChange*)));
    std::ranges::copy(changes, copy);
    move.Destructions = {copy, changes.size()};
}

bool FillChange::IsShown() const
{
    return Status == PlayStatus::Completed &&
           std::ranges::none_of(Moves, [](const MoveData& move) { return move.Status == PlayStatus::NotPlayed; }) &&
           std::ranges::all_of(SubChanges(), [](const Change* change) { return change->WillChangeBePlayed(); });
}

float FillChange::CancelTime() const { return std::clamp(float(Moves.size()) * 0.1f, MinCancelTime, MaxCancelTime); }

bool FillChange::IsCompleted() const
{
    if (Status != PlayStatus::Completed && WillChangeBePlayed()) return false;
    if (IsTreeCancelled()) return true;
    return std::ranges::all_of(Moves, [](const MoveData& move) { return move.Status == PlayStatus::Completed; });
}

static void PrintPieces(std::string& out, const OptionalList<NewPieceData>& pieces)
{
    if (!pieces)
    {
        out += ", No Piece To Create ";
        return;
    }
    out += ", PieceToCreate: ";
    for (const NewPieceData& piece : *pieces) out += "----- : " + piece.ToString();
}

void CreatePieceChange::AppendPrettyPrintInfo(std::string& out) const { out += "Piece: " + Piece.ToString() + ", "; }

void DamageChange::AppendPrettyPrintInfo(std::string& out) const
{
    out += " - Piece: " + Piece.ToString();
    PrintPieces(out, PiecesToCreate);
}

bool DestroyChange::IsNeverCreated(PieceInstanceId piece) const
{
    return NeverCreate && std::ranges::find(*NeverCreate, piece) != NeverCreate->end();
}

void DestroyChange::AppendPrettyPrintInfo(std::string& out) const
{
    out += " - Piece: " + Piece.ToString() + ", IsCreateFake: " + (IsCreateFake ? "True" : "False");
    PrintPieces(out, PiecesToCreate);
}

std::string LaunchChange::ToString() const { return "BoosterPiece: " + BoosterPiece.ToString(); }

void LaunchChange::AppendPrettyPrintInfo(std::string& out) const
{
    out += "BoosterPiece: " + BoosterPiece.ToString() +
           ", TargetPiece: " + (TargetPiece ? TargetPiece->ToString() : "") +
           ", PieceToCreate: " + (PieceToCreate ? PieceToCreate->ToString() : "");
}
}  // namespace Core
