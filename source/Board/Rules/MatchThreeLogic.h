#pragma once
#include "Board/Matching/GridAnalyzer.h"
#include "Board/Rules/BoosterLauncher.h"
#include "Board/Rules/IGridLogic.h"

namespace Core
{
// What a drag does on the match-three board. Taps are the controller's.
class MatchThreeLogic : public IGridLogic
{
public:
    MatchThreeLogic(PieceDestroyer& destroyer, BoosterLauncher& boosterLauncher, GridData& grid,
        const ItemsData& itemsData, LockedPiecesInput& lockedPiecesInput, LockedPiecesLogic& lockedPiecesLogic,
        GridAnalyzer& gridAnalyzer);

    Core::GamePlayType GamePlayType() const override { return Core::GamePlayType::MatchThree; }
    bool Drag(Vector2Int from, Vector2Int to, Change*& output) override;
    bool Click(Vector2Int, Change*& output) override
    {
        output = nullptr;
        return false;
    }

    static bool IsAdjacent(Vector2Int a, Vector2Int b);

private:
    bool SwapPieces(PieceData& piece1, PieceData& piece2, Change*& output);
    bool SwapBoosterAndPieces(PieceData& piece1, PieceData& piece2, Change*& output);
    bool SwapPiecesAndEmpty(PieceData& piece, Vector2Int to, Change*& output);
    Change* CheckForCombination(PieceData& piece1, PieceData& piece2);
    Change* Combine(PieceData& piece1, PieceData& piece2, PieceId result, bool isPropellerPair);

    PieceDestroyer& _destroyer;
    BoosterLauncher& _boosterLauncher;
    GridData& _grid;
    const ItemsData& _itemsData;
    LockedPiecesInput& _lockedPiecesInput;
    LockedPiecesLogic& _lockedPiecesLogic;
    GridAnalyzer& _gridAnalyzer;
};
}  // namespace Core
