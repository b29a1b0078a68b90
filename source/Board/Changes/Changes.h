#pragma once
#include "Board/Changes/Change.h"
#include "Board/Pieces/NewPieceData.h"

// The kinds of changes, one for each ChangeType.
namespace Core
{
class GridSnapshot;

// A list that may be absent, which is not the same as empty.
template <class T> using OptionalList = std::optional<std::pmr::vector<T>>;

struct SwapData
{
    PiecePointer From, To;
    bool operator==(const SwapData&) const = default;
    void Fields(auto& f) { f("From", From)("To", To); }
};

template <ChangeType Kind> class ChangeOf : public Change
{
public:
    static constexpr bool Is(ChangeType type) { return type == Kind; }
    float CancelTime() const override { return MinCancelTime; }
    bool NoCancelAfterPlay() const override { return true; }

protected:
    explicit ChangeOf(ChangeMemory& memory) : Change(memory, Kind) {}
    template <class T> std::pmr::vector<T>& Made(OptionalList<T>& list)
    {
        return list ? *list : list.emplace(&Memory());
    }
};

// Pieces change places.
class SwapChange : public Change
{
public:
    static constexpr bool Is(ChangeType type)
    {
        using enum ChangeType;
        return type == ValidMove || type == MatchFailed || type == MoveFailed || type == MergeFailed ||
               type == Shuffle || type == BackwardMove;
    }
    OptionalList<SwapData> Swaps;

    void Add(const PiecePointer& from, const PiecePointer& to)
    {
        if (!Swaps) Swaps.emplace(&Memory());
        Swaps->push_back({from, to});
    }
    using Change::Add;
    const PiecePointer& From() const { return Swaps->front().From; }
    const PiecePointer& To() const { return Swaps->front().To; }
    std::vector<PiecePointer> Pieces() const;  // each once, From before To
    float CancelTime() const override { return MinCancelTime; }
    bool NoCancelAfterPlay() const override { return true; }
    void Fields(FieldList& f) const override;

protected:
    using Change::Change;
    SwapChange(ChangeMemory& memory, ChangeType type, const PiecePointer& from, const PiecePointer& to)
        : Change(memory, type)
    {
        Add(from, to);
    }
};

class ValidMoveChange : public SwapChange
{
public:
    static constexpr bool Is(ChangeType type) { return type == ChangeType::ValidMove; }
    ValidMoveChange(ChangeMemory& memory, const PiecePointer& from, const PiecePointer& to)
        : SwapChange(memory, ChangeType::ValidMove, from, to)
    {}
};

class MatchFailedChange : public SwapChange
{
public:
    static constexpr bool Is(ChangeType type) { return type == ChangeType::MatchFailed; }
    MatchFailedChange(ChangeMemory& memory, const PiecePointer& from, const PiecePointer& to)
        : SwapChange(memory, ChangeType::MatchFailed, from, to)
    {}
};

class MoveFailedChange : public SwapChange
{
public:
    static constexpr bool Is(ChangeType type) { return type == ChangeType::MoveFailed; }
    MoveFailedChange(ChangeMemory& memory, const PiecePointer& from, const PiecePointer& to)
        : SwapChange(memory, ChangeType::MoveFailed, from, to)
    {}
    MoveFailedChange(ChangeMemory& memory, Vector2Int from, Vector2Int to)  // of no particular pieces
        : MoveFailedChange(memory, PiecePointer{{}, from}, PiecePointer{{}, to})
    {}
};

class MergeFailedChange : public SwapChange
{
public:
    static constexpr bool Is(ChangeType type) { return type == ChangeType::MergeFailed; }
    MergeFailedChange(ChangeMemory& memory, const PiecePointer& from, const PiecePointer& to)
        : SwapChange(memory, ChangeType::MergeFailed, from, to)
    {}
    MergeFailedChange(ChangeMemory& memory, Vector2Int from, Vector2Int to)
        : MergeFailedChange(memory, PiecePointer{{}, from}, PiecePointer{{}, to})
    {}
};

class ShuffleChange : public SwapChange
{
public:
    static constexpr bool Is(ChangeType type) { return type == ChangeType::Shuffle; }
    explicit ShuffleChange(ChangeMemory& memory, bool powerUpUsed = false)
        : SwapChange(memory, ChangeType::Shuffle), PowerUpUsed(powerUpUsed)
    {
        Swaps.emplace(&memory);
    }
    bool PowerUpUsed;
    std::vector<PiecePointer> MovedPieces() const;  // without the pieces that stayed in their cells
    void Fields(FieldList& f) const override;
};

// Pieces that move against the fall at the end of a turn.
class BackwardMoveChange : public SwapChange
{
public:
    static constexpr bool Is(ChangeType type) { return type == ChangeType::BackwardMove; }
    explicit BackwardMoveChange(ChangeMemory& memory) : SwapChange(memory, ChangeType::BackwardMove) {}
    OptionalList<PiecePointer> FailedUpMoves;
    void AddFailedUpMove(const PiecePointer& piece)
    {
        if (!FailedUpMoves) FailedUpMoves.emplace(&Memory());
        FailedUpMoves->push_back(piece);
    }
    float CancelTime() const override { return 0; }
    void Fields(FieldList& f) const override;
};

class CreatePieceChange : public ChangeOf<ChangeType::CreatePiece>
{
public:
    CreatePieceChange(ChangeMemory& memory, const NewPieceData& piece) : ChangeOf(memory), Piece(piece) {}
    NewPieceData Piece;
    void AppendPrettyPrintInfo(std::string& out) const override;
    void Fields(FieldList& f) const override;
};

class DamageChange : public ChangeOf<ChangeType::Damage>
{
public:
    DamageChange(ChangeMemory& memory, const PiecePointer& piece) : ChangeOf(memory), Piece(piece) {}
    const PiecePointer Piece;
    OptionalList<NewPieceData> PiecesToCreate;
    void AddPieceToCreate(const NewPieceData& piece) { Made(PiecesToCreate).push_back(piece); }
    std::span<const NewPieceData> GetAllPiecesToCreate() const override
    {
        return PiecesToCreate ? std::span(*PiecesToCreate) : std::span<const NewPieceData>();
    }
    void AppendPrettyPrintInfo(std::string& out) const override;
    void Fields(FieldList& f) const override;
};

class DestroyChange : public ChangeOf<ChangeType::Destroy>
{
public:
    DestroyChange(ChangeMemory& memory, const PiecePointer& piece) : ChangeOf(memory), Piece(piece) {}
    PiecePointer Piece;
    std::optional<PiecePointer> HitedChild;     // through which a parent was destroyed
    OptionalList<NewPieceData> PiecesToCreate;  // what it leaves behind
    OptionalList<PieceInstanceId> NeverCreate;  // of those, what a rollback found will never exist
    bool IsDestroyAtBottom = false;
    bool ForceDestroy = false;  // whatever its health
    bool IsCreateFake = false;  // set by the view in the end-of-level sequence

    DestroyChange& SetAtBottom()
    {
        IsDestroyAtBottom = true;
        return *this;
    }
    void AddPieceToCreate(const NewPieceData& piece) { Made(PiecesToCreate).push_back(piece); }
    void AddNeverCreate(PieceInstanceId piece) { Made(NeverCreate).push_back(piece); }
    bool IsNeverCreated(PieceInstanceId piece) const;
    std::span<const NewPieceData> GetAllPiecesToCreate() const override
    {
        return PiecesToCreate ? std::span(*PiecesToCreate) : std::span<const NewPieceData>();
    }
    void AppendPrettyPrintInfo(std::string& out) const override;
    void Fields(FieldList& f) const override;
};

// One movement inside a fill.
struct MoveData
{
    PiecePointer PieceToMove;  // as it stood before
    Vector2Int Destination;
    PlayStatus Status = PlayStatus::NotPlayed;  // set by the view's fill animation
    int ChangesBefore = 0;                      // how many sub-changes of the fill precede this move
    std::span<DestroyChange* const> Destructions;

    // The destroy changes that leave a piece in the middle of the destination. Found anew at each call.
    std::vector<DestroyChange*> DestroyChanges() const;
    std::string ToString() const;
    void Fields(auto& f) { f("PieceToMove", PieceToMove)("Destination", Destination)("Status", Status); }
};

class FillChange : public ChangeOf<ChangeType::Fill>
{
public:
    FillChange(ChangeMemory& memory, std::shared_ptr<const GridSnapshot> gridBeforeChange);
    const GridSnapshot* GridBeforeChange() const { return _gridBeforeChange; }  // null once disposed
    std::pmr::vector<MoveData> Moves;
    std::pmr::vector<NewPieceData> PiecesToCreate;
    bool IsGameEnded = false;  // other kinds come in once the level is won

    void AddMove(const PiecePointer& piece, Vector2Int destination)
    {
        Moves.push_back({.PieceToMove = piece, .Destination = destination, .ChangesBefore = int(SubChanges().size())});
    }
    void AddMove(const PieceData& piece, Vector2Int destination) { AddMove(piece.Pointer(), destination); }
    void AddPieceToCreate(const NewPieceData& piece) { PiecesToCreate.push_back(piece); }
    void AddDestroyChanges(MoveData& move, std::span<DestroyChange* const> changes);

    float CancelTime() const override;
    bool NoCancelAfterPlay() const override { return false; }
    bool IsCompleted() const override;  // only when every single move is
    bool IsShown() const;               // all of it has at least begun, so nothing of it can be taken back
    std::span<const NewPieceData> GetAllPiecesToCreate() const override { return PiecesToCreate; }
    void Fields(FieldList& f) const override;

private:
    void OnDispose() override { _gridBeforeChange = nullptr; }
    const GridSnapshot* _gridBeforeChange;
};

class GameWinChange : public ChangeOf<ChangeType::GameWin>
{
public:
    explicit GameWinChange(ChangeMemory& memory) : ChangeOf(memory) {}
    int CoinsCollected = 0;
    void Fields(FieldList& f) const override;
};

class HitChange : public ChangeOf<ChangeType::Hit>
{
public:
    HitChange(ChangeMemory& memory, const PiecePointer& pieceToHit) : ChangeOf(memory), PieceToHit(pieceToHit) {}
    PiecePointer PieceToHit;
    float CancelTime() const override { return 0; }
    bool NoCancelAfterPlay() const override { return false; }
};

class LaunchChange : public ChangeOf<ChangeType::Launch>
{
public:
    LaunchChange(ChangeMemory& memory, const PiecePointer& boosterPiece) : ChangeOf(memory), BoosterPiece(boosterPiece)
    {}
    const PiecePointer BoosterPiece;
    std::optional<PiecePointer> TargetPiece;
    std::optional<NewPieceData> PieceToCreate;  // the first one its removal leaves behind
    Core::BoosterType BoosterType = Core::BoosterType::Rocket;
    bool IsPropellerPropeller = false;  // of a pair of propellers

    float CancelTime() const override
    {
        return BoosterType == BoosterType::Rocket || BoosterType == BoosterType::Bomb ? 1.0f : MaxCancelTime;
    }
    std::string ToString() const override;
    void AppendPrettyPrintInfo(std::string& out) const override;
    void Fields(FieldList& f) const override;
};

class MatchChange : public ChangeOf<ChangeType::Match>
{
public:
    explicit MatchChange(ChangeMemory& memory, bool isAutoMatch = false) : ChangeOf(memory), IsAutoMatch(isAutoMatch) {}
    OptionalList<PiecePointer> DestroyedCells;
    bool IsAutoMatch;  // found while the board fills
    void AddCell(const PiecePointer& damagedCell) { Made(DestroyedCells).push_back(damagedCell); }
    void Fields(FieldList& f) const override;
};

class MergeChange : public ChangeOf<ChangeType::Merge>
{
public:
    MergeChange(ChangeMemory& memory, const NewPieceData& createdBooster, std::span<const PiecePointer> mergedPieces,
        bool isAutoMerge)
        : ChangeOf(memory), CreatedBooster(createdBooster),
          MergedPieces(mergedPieces.begin(), mergedPieces.end(), &memory), IsAutoMerge(isAutoMerge)
    {}
    const NewPieceData CreatedBooster;
    std::pmr::vector<PiecePointer> MergedPieces;
    const bool IsAutoMerge;
    bool IsSeabirdGift = false;
    bool IsStartBooster = false;
    void Fields(FieldList& f) const override;
};

class NothingChange : public ChangeOf<ChangeType::Nothing>
{
public:
    explicit NothingChange(ChangeMemory& memory) : ChangeOf(memory) {}
    float CancelTime() const override { return 0; }
};

class PowerUpChange : public ChangeOf<ChangeType::PowerUp>
{
public:
    PowerUpChange(ChangeMemory& memory, PowerUpType usedPowerup, Vector2Int clickedPiece)
        : ChangeOf(memory), UsedPowerup(usedPowerup), ClickedPiece(clickedPiece)
    {}
    const PowerUpType UsedPowerup;
    const Vector2Int ClickedPiece;
    float CancelTime() const override { return 3.5f; }
    void Fields(FieldList& f) const override;
};

class PreLaunchChange : public ChangeOf<ChangeType::PreLaunch>
{
public:
    PreLaunchChange(ChangeMemory& memory, const PiecePointer& boosterPiece)
        : ChangeOf(memory), BoosterPiece(boosterPiece)
    {}
    const PiecePointer BoosterPiece;
    std::string ToString() const override { return "BoosterPiece: " + BoosterPiece.ToString(); }
    void Fields(FieldList& f) const override;
};

// The merge board's selection.
class SelectPieceChange : public ChangeOf<ChangeType::SelectPiece>
{
public:
    SelectPieceChange(
        ChangeMemory& memory, std::optional<PiecePointer> piece, std::span<const PiecePointer> mergeReadyPieces)
        : ChangeOf(memory), Piece(piece), MergeReadyPieces(mergeReadyPieces.begin(), mergeReadyPieces.end(), &memory)
    {}
    std::optional<PiecePointer> Piece;
    std::pmr::vector<PiecePointer> MergeReadyPieces;
    float CancelTime() const override { return 0; }
    bool NoCancelAfterPlay() const override { return false; }
};

class DamagableStateChange : public ChangeOf<ChangeType::DamagableState>
{
public:
    DamagableStateChange(ChangeMemory& memory, const PiecePointer& piece, int stateIndex)
        : ChangeOf(memory), Piece(piece), StateIndex(stateIndex)
    {}
    const PiecePointer Piece;
    const int StateIndex;
    bool NoCancelAfterPlay() const override { return false; }
};

class DummyChange : public ChangeOf<ChangeType::Dummy>
{
public:
    explicit DummyChange(ChangeMemory& memory) : ChangeOf(memory) {}
    float CancelTime() const override { return 0; }
    bool NoCancelAfterPlay() const override { return false; }
};
}  // namespace Core
