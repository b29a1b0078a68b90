#pragma once
#include "Engine/Draw/Brush.h"
#include "Gameplay/Visual/GridView.h"

// What a quarter of a joined cell shows: where it lies, and which neighbours it has there. The digits are, from the
// right: the diagonal neighbour, the one beside it, the one above or below it, right, down.
enum class ShelfPart : int {
    TopLeftCorner = 0,
    TopLeftCrossCorner = 1,
    TopLeftBridgeHorizontal = 10,
    TopLeftBridgeVertical = 100,
    TopLeftCornerReverse = 110,
    TopLeftFill = 111,
    TopRightCorner = 1000,
    TopRightCrossCorner = 1001,
    TopRightBridgeHorizontal = 1010,
    TopRightBridgeVertical = 1100,
    TopRightCornerReverse = 1110,
    TopRightFill = 1111,
    DownLeftCorner = 10000,
    DownLeftCrossCorner = 10001,
    DownLeftBridgeHorizontal = 10010,
    DownLeftBridgeVertical = 10100,
    DownLeftCornerReverse = 10110,
    DownLeftFill = 10111,
    DownRightCorner = 11000,
    DownRightCrossCorner = 11001,
    DownRightBridgeHorizontal = 11010,
    DownRightBridgeVertical = 11100,
    DownRightCornerReverse = 11110,
    DownRightFill = 11111,
};
using HoneyPart = ShelfPart;
const NameTable& NamesOf(ShelfPart);

// One cell of something that lies in several and looks like one: its outline is closed wherever the cells end, and
// changes softly when one of them goes.
class JoinedView : public Renderer
{
public:
    ShelfPart Part(int quarter) const { return ShelfPart(_quarters[size_t(quarter)].Last); }  // top left, top right, …

    void Draw(Brush& brush) override;
    Bounds LocalExtent() const override { return Bounds::Around({}, {_cellSize, _cellSize}); }
    void Fields(FieldList& f) override;

protected:
    // The test is given the way to a neighbour.
    void SetParts(const std::function<bool(Vector2Int)>& isNeighbor);
    void Forget();  // what it shows next appears at once

private:
    struct Quarter
    {
        int Last = -1;
        PictureRef Now, Before;
        double Changed = -1;  // game seconds
    };
    void SetPart(Quarter& quarter, int hash);
    PictureRef Find(int hash) const;

    std::map<ShelfPart, PictureRef> _partDic;  // the right ones may be left out: they mirror the left ones
    bool _isClear = false;                     // what lies below shines through
    float _cellSize = 1.1f;
    std::array<Quarter, 4> _quarters;
};
