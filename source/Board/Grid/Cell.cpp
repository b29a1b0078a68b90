/*
 * Keeps three things in step for every piece of a cell: its place in a slot or the sky list, the
 * layer's bit in _filled and the piece's own Coord. Adding sets them and removing takes them back,
 * with Coord returning to (-1, -1), after which another cell may take the piece. Lookups through
 * CheckAndReturnPiece drop a slot entry whose Coord no longer agrees. The other methods judge from
 * the top and middle pieces what the cell lets through.
 */
#include "Board/Grid/GridCells.h"
#include "Engine/Base/Log.h"

namespace Core
{
static constexpr uint8_t InSky = 1 << int(PieceLayer::Sky);

PieceData* Cell::Drop(PieceLayer layer) const
{
    Log::Error("Coordinates of a piece was changed without notifying the cell at " + Coord.ToString() + " " +
               Slot(layer)->ToString());
    // The bit has to go with the slot: AssignPieceData flips it, so a bit left behind would be
    // turned off by the next piece that comes in.
    _filled &= uint8_t(~(1 << int(layer)));
    return Slot(layer) = nullptr;
}

void Cell::FailToAdd(const PieceData& piece, const PieceData& current) const
{
    throw std::logic_error("Cannot add piece " + piece.ToString() + " to cell" + Coord.ToString() + " in layer `" +
                           NameOf(current.Layer) + "` because it is already occupied with " + current.ToString());
}

void Cell::FailToTake(const PieceData& piece) const
{
    throw std::logic_error(
        "first remove piece from its owner " + piece.Coord.ToString() + " new cell " + Coord.ToString());
}

// Gets every layer that is not a slot, so a value outside the enum ends here in an exception. Both
// checks come before the first change and leave the cell as it was.
void Cell::AddToSky(PieceData& piece, PieceLayer layer)
{
    if (layer != PieceLayer::Sky)
        throw std::out_of_range(
            "Piece " + NameOf(piece.Id) + " doesn't have a valid layer. Layer: " + NameOf(piece.Layer) + " (layer)");
    VerifyIfPieceIsFree(piece);
    piece.Coord = Coord;
    _sky.push_back(&piece);
    _filled |= InSky;
}

PieceData* Cell::RemovePiece(PieceInstanceId id)
{
    for (PieceLayer layer : SlotOrder)
        if (Slot(layer) && Slot(layer)->UniqueId == id) return AssignPieceData(layer, nullptr);
    for (size_t i = 0; i < _sky.size(); ++i)
    {
        PieceData* piece = _sky[i];
        if (piece->UniqueId != id) continue;
        // Erasing in place keeps the order of age, on which front() as the oldest piece depends.
        _sky.erase(_sky.begin() + ptrdiff_t(i));
        if (_sky.empty()) _filled &= uint8_t(~InSky);
        piece->Coord = {-1, -1};
        return piece;
    }
    return nullptr;
}

PieceData* Cell::RemoveFromSky(PieceLayer layer)
{
    if (layer != PieceLayer::Sky || _sky.empty()) return nullptr;
    PieceData* piece = _sky.front();
    _sky.erase(_sky.begin());
    if (_sky.empty()) _filled &= uint8_t(~InSky);
    piece->Coord = {-1, -1};
    return piece;
}

PieceData* Cell::GetPiece(PieceLayer layer) const
{
    if (IsSlot(layer)) return CheckAndReturnPiece(layer);
    if (layer == PieceLayer::Sky) return _sky.empty() ? nullptr : _sky.front();
    throw std::out_of_range("no layer: " + NameOf(layer) + " (layer)");
}

// Slots come before the sky, from the top down, so with several matches the topmost slot wins.
// FirstPiece goes the other way and begins with the sky.
template <class Test> PieceData* Cell::Find(Test&& test) const
{
    for (PieceLayer layer : SlotOrder)
        if (PieceData* piece = CheckAndReturnPiece(layer); piece && test(*piece)) return piece;
    for (PieceData* piece : _sky)
        if (test(*piece)) return piece;
    return nullptr;
}

PieceData* Cell::GetPiece(PieceInstanceId id) const
{
    return Find([=](auto& piece) { return piece.UniqueId == id; });
}
PieceData* Cell::GetPiece(PieceId target) const
{
    return Find([=](auto& piece) { return piece.Id == target; });
}
bool Cell::HasInstanceId(PieceInstanceId id) const { return GetPiece(id); }
bool Cell::HasId(PieceId target) const { return GetPiece(target); }
bool Cell::HasTargetId(PieceId target) const
{
    return Find([=](auto& piece) { return piece.TargetId() == target; });
}
bool Cell::HasBoosterTargetId(PieceId target) const
{
    return Find([=](auto& piece) { return piece.BoosterTargetId() == target; });
}

PieceData* Cell::TryGetPieceWithTargetID(PieceId target, const GridCells& grid) const
{
    auto fits = [=](const PieceData* piece) {
        return piece && (piece->BoosterTargetId() == target || piece->TargetId() == target);
    };
    for (PieceLayer layer : {PieceLayer::Middleground, PieceLayer::ParentTop, PieceLayer::Background,
             PieceLayer::Forground, PieceLayer::ParentBottom, PieceLayer::ParentMiddle})
    {
        PieceData* piece = Slot(layer);
        if (fits(piece)) return piece;
        // Only a middle piece can stand for its root. A part of a large piece thus answers with
        // the root itself, which may lie in another cell.
        if (layer != PieceLayer::Middleground || !piece) continue;
        if (PieceData* root = grid.GetRootOf(*piece); fits(root)) return root;  // an orphan waits to be cleared away
    }
    return nullptr;
}

bool Cell::IsDropBlocked() const
{
    const PieceData* middle = Middle();
    return IsDropper || (middle && middle->IsBlocker);
}

// HasBlocker() is true only when there is a top piece, so Top() can be followed without a check.
bool Cell::HasBlocker(PieceId id) const { return HasBlocker() && Top()->Id != id; }

bool Cell::HasBoosterBlocker() const
{
    if (const PieceData* top = Top())
    {
        // A top piece without health blocks boosters outright; a damagable one blocks them only if
        // it does not accept booster damage.
        if (!top->HasHealth) return true;
        if (top->IsDamagable() && !Has(top->AcceptedDamage(), DamageType::Booster)) return true;
    }
    const PieceData* middle = Slot(PieceLayer::Middleground);
    if (!middle) return false;
    if (middle->Id == PieceId::FakeChild || middle->Id == PieceId::FakePotionChild ||
        middle->Id == PieceId::fakeChildNoDamage)
        return false;
    return !middle->IsDamagable();
}

bool Cell::IsMiddleSlotAvailableBackward() const
{
    if (_isNull) return false;
    const PieceData *top = Top(), *middle = Middle();
    // Unlike IsMiddleSlotAvailable, a piece in the middle is no hindrance here as long as it can
    // move; the frog is the exception.
    return !(top && top->IsMiddleBlocker) && (!middle || (middle->IsMovable && middle->Id != PieceId::Frog));
}

PieceData* Cell::FirstPiece() const
{
    if (!_sky.empty()) return _sky.front();
    for (PieceLayer layer : SlotOrder)
        if (PieceData* piece = CheckAndReturnPiece(layer)) return piece;
    return nullptr;
}

std::string Cell::ToString() const
{
    std::string text = "([";
    for (size_t i = 0; i < _sky.size(); ++i) text += (i ? ", " : "") + _sky[i]->ToString();
    text += "]";
    for (const PieceData* piece : {Top(), Middle(), Bottom(), ParentTop(), ParentMiddle(), ParentBottom()})
        text += ", " + (piece ? piece->ToString() : std::string());
    return text + ")";
}

bool Cell::IsEquivalentTo(const Cell& other) const
{
    // Two empty slots are equal by the pointer comparison; one empty and one filled are not. The
    // sky must also match in order.
    auto same = [](const PieceData* a, const PieceData* b) { return a == b || (a && b && a->IsEquivalentTo(*b)); };
    return std::equal(_sky.begin(), _sky.end(), other._sky.begin(), other._sky.end(), same) &&
           std::equal(_slots.begin(), _slots.end(), other._slots.begin(), same) && Coord == other.Coord &&
           IsDropper == other.IsDropper && _isNull == other._isNull;
}
}  // namespace Core
