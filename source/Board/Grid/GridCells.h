#pragma once
#include "Board/Grid/Cell.h"
#include "Board/Grid/PieceStore.h"
#include "Board/Pieces/NewPieceData.h"
#include "Board/Utility/Random.h"
#include <string>

namespace Core
{
class GridSnapshot;

// Walks cells while the board may change under it: the next one is looked for only when it is asked for.
template <class Test> class CellWalk
{
public:
    CellWalk(Cell* first, Cell* last, int step, Test test)
        : _first(first), _last(last), _step(step), _test(std::move(test))
    {}

    class Iterator
    {
    public:
        Iterator(const CellWalk& walk) : _walk(walk), _at(walk._first) { Find(); }
        Cell& operator*() const { return *_at; }
        Iterator& operator++()
        {
            _at += _walk._step;
            Find();
            return *this;
        }
        bool operator==(std::nullptr_t) const { return _at == _walk._last; }

    private:
        void Find()
        {
            while (_at != _walk._last && !_walk._test(*_at)) _at += _walk._step;
        }
        const CellWalk& _walk;
        Cell* _at;
    };
    Iterator begin() const { return Iterator(*this); }
    std::nullptr_t end() const { return nullptr; }

private:
    Cell *_first, *_last;
    int _step;
    Test _test;
};

// What a board is made of: cells, the pieces in them and the state of each column's spawns. Reading changes nothing.
class GridCells
{
protected:
    template <class Test> auto Walk(Test test)
    {
        return CellWalk(_cells.data(), _cells.data() + _cells.size(), 1, std::move(test));
    }
    template <class Test> auto WalkBack(Test test)
    {
        return CellWalk(_cells.data() + _cells.size() - 1, _cells.data() - 1, -1, std::move(test));
    }

public:
    GridCells() = default;
    GridCells(const GridCells&) = delete;

    static constexpr int UniformWeightState = -1;

    int Width = 0, Height = 0;
    int Layout = 0;                                 // counts how often the cells were built anew
    int WeightState = NewPieceData::NoWeightState;  // from 0: the space priority by which new pieces are drawn

    Cell* GetCell(int x, int y) { return IsValid(x, y) ? &_cells[size_t(x * Height + y)] : nullptr; }
    Cell* GetCell(Vector2Int v) { return GetCell(v.X, v.Y); }
    const Cell* GetCell(int x, int y) const { return const_cast<GridCells*>(this)->GetCell(x, y); }
    const Cell* GetCell(Vector2Int v) const { return GetCell(v.X, v.Y); }

    bool IsValid(int x, int y) const { return unsigned(x) < unsigned(Width) && unsigned(y) < unsigned(Height); }
    bool IsValid(Vector2Int v) const { return IsValid(v.X, v.Y); }
    bool IsValid(PieceInstanceId id) const { return _pieces.Find(id); }
    bool IsValid(const PiecePointer& pointer) const;

    PieceData& operator[](PieceInstanceId id) const;                        // fails when it is not on the board
    PieceData* Find(PieceInstanceId id) const { return _pieces.Find(id); }  // or null
    PieceData* GetPiece(const PiecePointer& pointer, bool enforceIndex) const;
    PieceData* GetRootOf(const PieceData& piece) const { return piece.HasRoot() ? Find(piece.RootPiece) : nullptr; }
    const PieceStore& PieceMap() const { return _pieces; }

    // Columns from the left, each from the top.
    std::span<Cell> GetCells() { return _cells; }
    std::span<const Cell> GetCells() const { return _cells; }

    // The cells with a normal piece in the middle and no blocking cover, in the order of GetCells.
    auto GetNormalCells()
    {
        return Walk([](const Cell& cell) { return IsNormal(cell); });
    }
    static bool IsNormal(const Cell& cell)
    {
        const PieceData* middle = cell.Middle();
        return middle && middle->Type == PieceType::Normal && !cell.HasBlocker();
    }

    PieceData* GetOnePieceWithId(PieceId id) const;
    // Looks at top, middle and bottom of every cell.
    template <class Visit> void ForEachPieceWithId(PieceId id, Visit&& visit) const
    {
        for (size_t i = 0; i < _cells.size(); ++i)
            for (PieceLayer layer : {PieceLayer::Forground, PieceLayer::Middleground, PieceLayer::Background})
                if (PieceData* piece = _cells[i].GetPiece(layer); piece && piece->Id == id) visit(*piece);
    }
    int GetPiecesCountWithId(PieceId id) const;

    std::span<const int> FixedColumnsIndices() const { return _fixedColumnsIndices; }
    std::span<const RandomState> RandomStates() const { return _randomStatesPerColumn; }

    std::string PrettyPrint() const;  // the kinds in the middle slots

    // Takes over the state of a copy, which stays as it is. Refuses a board of another size.
    void Revert(const GridSnapshot& copy);

protected:
    friend class GridSnapshot;
    friend class GridReader;
    PieceStore _pieces;                     // outlives the cells, which have their lists in its memory
    std::vector<Cell> _cells;               // column by column
    std::vector<int> _fixedColumnsIndices;  // how far each column has come in its fixed sequence
    std::vector<RandomState> _randomStatesPerColumn;
    std::vector<std::shared_ptr<const PieceTemplate>> _readKinds;  // of a board that was read from a report
};
}  // namespace Core
