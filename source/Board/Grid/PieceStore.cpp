/*
 * Hands out pieces from blocks of memory that stay where they are, and keeps track of those on the
 * board. New takes a slot, Enter puts the piece on the board under its number, and Remove or Clear
 * takes it off but leaves it readable. EndRequest returns marked pieces that are off the board to
 * the free list, also those that were made and never entered, so no reference to them may be kept
 * beyond it.
 */
#include "Board/Grid/PieceStore.h"
#include <stdexcept>

namespace Core
{
PieceData& PieceStore::TakeSlot()
{
    if (_free.empty())
    {
        Block& block = *_blocks.emplace_back(std::make_unique<Block>());
        const size_t most = _blocks.size() * BlockSize;
        // Every list gets room for all slots there are, 384 with three blocks, so that pushing to
        // them need not allocate until the next block.
        for (auto* list : {&_free, &_maybeUnused, &_places, &_boosters}) list->reserve(most);
        _freedPlaces.reserve(most);
        block.Lists.reserve(BlockSize);
        while (block.Lists.size() < BlockSize) block.Lists.emplace_back(&_memory);
        // Pushed backwards, because slots are taken from the end: Pieces[0] goes out first, then
        // Pieces[1].
        for (size_t i = BlockSize; i-- > 0;)
        {
            block.Pieces[i]._lists = &block.Lists[i];
            _free.push_back(&block.Pieces[i]);
        }
    }
    PieceData& piece = *_free.back();
    _free.pop_back();
    // Resetting the piece below wipes this pointer too, and the slot would lose its lists for
    // good.
    PieceData::Lists* lists = piece._lists;
    lists->Children.clear();
    lists->Damagers.clear();
    piece = {};
    piece._lists = lists;
    return piece;
}

PieceData& PieceStore::New(const PieceTemplate& kind)
{
    PieceData& piece = TakeSlot();
    piece.Template = &kind;
    piece.Id = kind.Id;
    piece.Type = kind.Type;
    piece.Layer = kind.Layer;
    piece.IsBlocker = kind.IsBlocker;
    piece.IsMiddleBlocker = kind.IsMiddleBlocker;
    piece.IsMovable = kind.IsMovable;
    piece.IsHittable = kind.IsHittable;
    if (kind.Health)
    {
        piece.HasHealth = true;
        piece.Health = piece.OriginalHealth = kind.Health->Health;
    }
    if (kind.Damage) piece.Damager = kind.Damage->Damager;
    if (kind.Mover) piece.IsMoved = kind.Mover->IsMoved;
    if (kind.StateChanger) piece.CurrentState = kind.StateChanger->CurrentState;
    if (kind.Booster)
    {
        piece.LaunchTimer = kind.Booster->LaunchTimer;
        piece.IsLaunched = kind.Booster->IsLaunched;
        piece.CanLaunchInPlace = kind.Booster->CanLaunchInPlace;
    }
    MarkMaybeUnused(piece);
    return piece;
}

PieceData& PieceStore::New(const PieceData& copied)
{
    PieceData& piece = TakeSlot();
    PieceData::Lists* lists = piece._lists;
    piece = copied;
    piece._lists = lists;
    // The flags came along with the copy. A copied _isMaybeUnused would keep the piece out of the
    // list below, and a copied _isOnBoard would stop EndRequest from freeing it.
    piece._isOnBoard = piece._isMaybeUnused = false;
    MarkMaybeUnused(piece);
    return piece;
}

void PieceStore::Enter(PieceData& piece)
{
    if (Find(piece.UniqueId)) throw std::logic_error("two pieces with the number " + piece.UniqueId.ToString());
    int place = int(_places.size());
    if (_freedPlaces.empty()) _places.push_back(&piece);
    else
    {
        // If the second of three pieces was removed, place 1 is free; the next piece gets it and
        // is walked between the other two.
        place = _freedPlaces.back();
        _freedPlaces.pop_back();
        _places[size_t(place)] = &piece;
    }
    _numbers.Add(piece.UniqueId.Value, place);
    piece._isOnBoard = true;
    Register(piece, 1);
}

void PieceStore::Remove(PieceData& piece)
{
    const int* place = _numbers.Find(piece.UniqueId.Value);
    // A copy can bear the number of a piece on the board. Only the piece that holds the place
    // itself is removed.
    if (!place || _places[size_t(*place)] != &piece) return;
    _places[size_t(*place)] = nullptr;
    _freedPlaces.push_back(*place);
    // Erased after the last use of place, which points into this map.
    _numbers.Erase(piece.UniqueId.Value);
    piece._isOnBoard = false;
    Register(piece, -1);
    MarkMaybeUnused(piece);
}

// Called with 1 on entering and -1 on leaving. The piece must have the same template both times,
// or the counts drift.
void PieceStore::Register(PieceData& piece, int change)
{
    const PieceTemplate& kind = *piece.Template;
    _specials.FakeChildren += kind.Id == PieceId::FakeChild ? change : 0;
    _specials.DestroyedAtBottom += kind.DestroyAtBottom ? change : 0;
    _specials.StateChangers += kind.StateChanger ? change : 0;
    _specials.BackwardMovers +=
        kind.Mover && kind.Mover->MovementType == PieceMovementType::BackwardIfNotMoved ? change : 0;
    if (kind.Type != PieceType::Booster) return;
    if (change > 0) _boosters.push_back(&piece);
    else std::erase(_boosters, &piece);
}

void PieceStore::Clear()
{
    ForEach([this](PieceData& piece) {
        piece._isOnBoard = false;
        MarkMaybeUnused(piece);
    });
    _numbers.Clear();
    _places.clear();
    _freedPlaces.clear();
    _boosters.clear();
    _specials = {};
}

void PieceStore::MarkMaybeUnused(PieceData& piece)
{
    // The flag keeps a piece in the list once. Listed twice, its slot would be freed twice and
    // handed to two pieces.
    if (!piece._isMaybeUnused) _maybeUnused.push_back(&piece);
    piece._isMaybeUnused = true;
}

void PieceStore::EndRequest()
{
    for (PieceData* piece : _maybeUnused)
    {
        piece->_isMaybeUnused = false;
        if (!piece->_isOnBoard) _free.push_back(piece);
    }
    _maybeUnused.clear();
}
}  // namespace Core
