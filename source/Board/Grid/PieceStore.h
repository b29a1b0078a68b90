#pragma once
#include "Board/Pieces/PieceData.h"
#include "Board/Utility/NumberMap.h"
#include <array>
#include <memory>

namespace Core
{
// The pieces of a board by instance number, walked in order of insertion; a removed piece leaves its place to the next
// one. Rules go on reading a piece they have removed, so its memory is used again only after EndRequest.
class PieceStore
{
public:
    PieceStore() = default;
    PieceStore(const PieceStore&) = delete;

    PieceData& New(const PieceTemplate& kind);  // as its template says, not on the board yet
    PieceData& New(const PieceData& copied);    // without its lists
    void Enter(PieceData& piece);
    void Remove(PieceData& piece);
    void Clear();
    void EndRequest();

    int Count() const { return _numbers.Count(); }
    std::pmr::memory_resource* Memory() { return &_memory; }  // for the short lists of pieces and cells

    // How many pieces there are that ask for a look after every move. Most boards have none of them.
    struct SpecialCounts
    {
        int FakeChildren = 0, DestroyedAtBottom = 0, StateChangers = 0, BackwardMovers = 0;
    };
    const SpecialCounts& Specials() const { return _specials; }
    std::span<PieceData* const> Boosters() const { return _boosters; }  // in no order
    PieceData* Find(PieceInstanceId id) const
    {
        const int* place = _numbers.Find(id.Value);
        return place ? _places[size_t(*place)] : nullptr;
    }
    template <class Visit> void ForEach(Visit&& visit) const
    {
        for (size_t i = 0; i < _places.size(); ++i)
            if (PieceData* piece = _places[i]) visit(*piece);
    }

private:
    friend class GridSnapshot;
    PieceData& TakeSlot();
    void Register(PieceData& piece, int change);
    void MarkMaybeUnused(PieceData& piece);  // at the end of the request the piece may be freed

    static constexpr size_t BlockSize = 128;
    struct Block
    {
        std::array<PieceData, BlockSize> Pieces;
        std::vector<PieceData::Lists> Lists;
    };
    std::pmr::unsynchronized_pool_resource _memory;
    std::vector<std::unique_ptr<Block>> _blocks;
    std::vector<PieceData*> _free, _maybeUnused;

    NumberMap _numbers;  // to places
    std::vector<PieceData*> _places;
    std::vector<int> _freedPlaces;
    std::vector<PieceData*> _boosters;
    SpecialCounts _specials;
};
}  // namespace Core
