#pragma once
#include "Gameplay/Visual/GridView.h"

// The board of a normal level: columns from the left, rows from the top.
class MatchThreeGridView : public GridView
{
public:
    Vector3 GetWorldPosition(Vector2Int index, Core::PieceLayer layer) const override;

    void Created() override;
    void Fields(FieldList& f) override;

private:
    Core::GridCopy GenerateGridData() override;
    Task<> GenerateGrid(Core::GridCopy cells, bool isReplay) override;
    void CreatePieces(const Core::GridCells& cells);

    Task<> GenerateBoosters(std::vector<std::string> boosters, std::vector<std::string> seabirdBoosters) override;
    void OnMovePlayed(const Core::BeforeMovePlay& move);
    Task<> AfterMovePlayed(Core::AfterMovePlay move);

    // Large and joined pieces
    void LinkChildren(const Core::NewPieceChildData& link, const Core::GridCells& cells);
    void Link(PieceView& parent, Vector2Int at, const Core::NewPieceChildData& link, const Core::GridCells& cells);

    // What lies under and around the pieces
    void GenerateBackgrounds();
    void GenerateColumnMasks(SceneObject& parent);
    void GenerateDropperMasks(SceneObject& parent);
    void GenerateGapMasks(SceneObject& parent);
    void MaskColumns(SceneObject& parent, int first, int last, int row, std::string_view name = "ColumnMask");
    void GenerateBorders();
    void GenerateBordersAt(SceneObject& parent, Vector2Int vertex);

    float _seabirdAnimDuration = 4;  // seconds until its gifts land
    Service<Topic<Core::GridViewLoaded>> _gridViewLoadedPub;
    Service<Topic<Core::PlaySeabirdAnim>> _playSeabirdAnimPub;
    Service<Topic<Core::BeforeMovePlay>> _beforeMove;
    Service<Topic<Core::AfterMovePlay>> _afterMove;
    Service<Topic<Core::NeedGridView>> _needed;
    bool _firstBeforeHit = false, _firstAfterHit = false;
    std::optional<TouchBlock> _startBoostersBlock;
};
