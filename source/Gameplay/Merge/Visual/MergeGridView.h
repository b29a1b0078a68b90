#pragma once
#include "Gameplay/Merge/MergeContext.h"
#include "Gameplay/Merge/MergeMessages.h"
#include "Gameplay/Merge/Visual/MergeCloud.h"
#include "Gameplay/Visual/GridView.h"

class MergeBackground;
class MergeEpisode;
struct MergeGameplayData;

// The merge board on the screen: it takes eggs, opens tiles, tells of first unlocks and keeps the record up to date.
// It is laid out in cells around its object's place, and scaled from outside.
class MergeGridView : public GridView
{
public:
    void Build() { GridView::Started(); }      // the saved board stands when this returns
    bool AddPiece(const std::string& itemId);  // false: no such item, or no room
    void SaveGridData();

    Vector3 GetWorldPosition(Vector2Int index, Core::PieceLayer layer) const override;
    Vector2Int CellAt(Vector3 worldPosition) const;  // also outside the board
    Vector2 SizeOf(const Core::LevelData& level) const;
    void SetSortOrder(PieceView& piece, Vector2Int index) const override;
    MergeBackground* OpenTileAt(Vector2Int cell) const;  // none for a locked tile or a hole
    bool HasPendingInput() const { return !_pendingInputs.empty(); }

    void Created() override;
    void Started() override {}  // Build does not wait for the next frame
    void Destroyed() override;
    void Fields(FieldList& f) override;

private:
    Core::GridCopy GenerateGridData() override;
    Task<> GenerateGrid(Core::GridCopy cells, bool isReplay) override;
    Task<> GenerateBoosters(std::vector<std::string>, std::vector<std::string>) override { return {}; }
    void GenerateBackgrounds();
    float RaiseOf(int column) const;

    void OnNeedMergeEgg(const NeedMergeItem& request);
    void OnTileUnlocked(const NeedTileUnlock& unlock);
    void RecordMove(const Core::BeforeMovePlay& move);
    void AfterMovePlayed(const Core::AfterMovePlay& move);

    // The board of a completed episode keeps only the last item of its chain.
    Task<> ClearCompletedBoard();
    Task<> TurnIntoGems(PieceViewHandle piece, int gems);
    Task<> AddMissingLastPiece(Core::PieceId last);
    PieceViewHandle FindLast(Core::PieceId kind) const;

    float _cellHeight = 1;          // from row to row
    float _cellExtraHeight = 0.1f;  // by which odd columns stand above the others
    AssetRef<Template> _tile;
    Service<MergeEpisode> _episode;
    Service<const MergeGameplayData> _gameplayData;
    Ref<MergeContext> _context{Service<MergeContext>()};
    Ref<MergeCloud> _mergeCloud{Service<MergeCloud>()};
    Service<Topic<AddMergeItem>> _addMergeEggPub;
    Service<Topic<MergeEggUnlocked>> _mergeEggPub;
    Service<Topic<NeedMergeItem>> _needMergeItem;
    Service<Topic<NeedTileUnlock>> _needTileUnlock;
    Service<Topic<Core::BeforeMovePlay>> _beforeMove;
    Service<Topic<Core::AfterMovePlay>> _afterMove;
    std::unordered_map<Core::PieceInstanceId, MergeEggUnlocked> _unannounced;  // by the item that was created
};
