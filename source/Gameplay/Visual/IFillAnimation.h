#pragma once

class GridView;

// What the board asks of the handler of fills, beside playing them.
class IFillAnimation
{
public:
    virtual ~IFillAnimation() = default;
    virtual void ProcessPendingChanges(GridView& grid) = 0;  // every frame: starts what can fall by now
    virtual void ClearPreviousMoves(
        GridView& grid, bool clearAll = false) = 0;  // a new tree begins, or the last one has ended
};
