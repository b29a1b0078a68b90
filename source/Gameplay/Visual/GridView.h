#pragma once
#include "Engine/Tasks/Loop.h"
#include "Gameplay/Visual/CellView.h"
#include "Gameplay/Visual/GridViewServices.h"
#include <deque>
#include <unordered_map>
#include <unordered_set>

class AnimationHandler;
class FillAnimation;

struct AnimationFaulted
{};

// The board on the screen, and the only way of the player's moves to the board model. Moves may come at any time: each
// is answered at once and its changes are played beside those that still play (see the README of source/Gameplay).
// GridView.cpp holds the moves and their playing, GridViewLevel.cpp the beginning and the end of a level,
// GridViewPieces.cpp the cells and their pieces.
class GridView : public Component
{
public:
    using Trees = std::vector<std::shared_ptr<Core::Change>>;

    // ---- the player's moves; queued, one a frame
    bool Swap(Vector2Int from, Vector2Int to);
    bool Click(Vector2Int point);
    bool PowerUp(Core::PowerUpType powerUpType);  // for the next tap; a shuffle needs none
    void CancelPowerup() { _selectedPowerup.reset(); }
    bool HasPowerUp() const { return _selectedPowerup.has_value(); }  // a tap that is refused takes it, too

    // ---- playing
    Task<> Show(Core::GridResult result, bool userInput);
    void SetAnimationChanged(double duration = 0);  // something moves for so many seconds: the board is not stuck
    void ForceCancelAllAnimations();
    const Trees& PlayingTree() const { return _lastTree; }  // roots, oldest first
    std::span<Core::Change* const> PlayingTreeSubChanges(
        const Core::Change& root) const;                        // all of it, as it began to play
    const Core::GridResult& Result() const { return _result; }  // shown last
    Topic<AnimationFaulted> AnimationFault;                     // something was not shown, or shown wrongly
    int Rebuilds() const { return _rebuilds; }                  // how often the views went wrong and were made anew

    // Keeps the pieces of a shuffle from the player's later moves, as long as the answer is held.
    [[nodiscard]] std::shared_ptr<const void> AnnounceShuffle(
        const Core::Change& shuffle, std::span<const Core::PiecePointer> pieces);
    bool IsShuffledBefore(const Core::Change& change, Core::PieceInstanceId piece) const;

    // ---- state
    bool Moving = false;  // a tree is playing
    bool Inited() const { return _inited; }
    bool GridGenerated() const { return _gridGenerated; }
    bool IsGameEnded() const { return _isGameEnded; }
    bool IsFinalBoostersLaunched() const { return _isFinalBoostersLaunched; }
    int DebugMoveNum() const { return _debugMoveNum; }
    int GetRemainingMove() const { return _services->GridController.GetRemainingMoves() + int(_conversions.size()); }
    const GridViewServices& Services() const { return *_services; }
    std::unordered_set<int> AlreadyForceDestroyed;  // pieces whose views a destroy animation has taken

    // ---- cells
    int Width() const { return _width; }
    int Height() const { return _height; }
    float CellSize() const { return _cellSize; }
    bool IsValid(Vector2Int index) const
    {
        return unsigned(index.X) < unsigned(_width) && unsigned(index.Y) < unsigned(_height);
    }
    CellView* GetCell(Vector2Int index) const
    {
        return IsValid(index) ? _grid[size_t(index.X * _height + index.Y)].get() : nullptr;
    }
    CellView* GetCell(int x, int y) const { return GetCell(Vector2Int{x, y}); }
    CellView& GetCell(const Core::PiecePointer& pointer) const;  // fails when there is none
    // Columns from the left, each from the top.
    std::span<const std::unique_ptr<CellView>> GetCells() const { return _grid; }
    bool IsNeighborExist(Vector2Int center, Vector2Int offset) const;
    virtual Vector3 GetWorldPosition(Vector2Int index, Core::PieceLayer layer) const = 0;  // also outside the board
    virtual void SetSortOrder(PieceView&, Vector2Int) const {}  // over which others a piece in that cell is drawn

    // ---- pieces
    PieceViewHandle GetPiece(const Core::PiecePointer& pointer, bool enforceIndex = false) const;
    PieceViewHandle GetPiece(Core::PieceInstanceId id) const;
    bool IsValid(Core::PieceInstanceId id) const { return _pieceMap.contains(id); }
    bool IsValid(const Core::PiecePointer& pointer, bool enforceIndex) const
    {
        return GetPiece(pointer, enforceIndex).IsValid();
    }
    Vector2Int GetIndex(const Core::PiecePointer& pointer) const;
    Core::PieceType GetPieceType(Core::PieceId id) const;
    bool BoostersTakeShape() const;  // some have only just been made

    PieceViewHandle CreatePiece(Core::PieceId id, Vector2Int index = PieceView::NoCell,
        Core::PieceInstanceId uniqueId = Core::PieceInstanceId::None, std::optional<Core::PieceLayer> layer = {},
        bool isFake = false, std::optional<Core::PieceInstanceId> parentId = {});
    PieceViewHandle CreatePiece(const Core::NewPieceData& piece, bool isFake);
    PieceViewHandle CreateFreePiece(const Core::NewPieceData& piece);                   // in no cell
    PieceViewHandle RemovePiece(const Core::PiecePointer& pointer, bool enforceIndex);  // out of its cell
    void RemovePiece(const PieceViewHandle& piece);
    void DestroyPiece(const PieceViewHandle& piece);  // with its children
    // The piece leaves cell and register after the delay, with those children that no change below destroys.
    Task<> RemovePieceData(PieceViewHandle piece, int delayMilliseconds, std::shared_ptr<Core::DestroyChange> destroy);
    void DestroyPieceObject(
        const PieceViewHandle& piece, PieceView* view, const std::shared_ptr<Core::DestroyChange>& destroy);

    // ---- level
    Task<> Replay();
    void ForceSetLevelTargets(std::span<const Core::LevelGoalData> goals);
    void GetExtraMoveBonus(const Core::ExtraMovesData& data, int wonLevels = 0, int lastLevelLostCount = 0);
    Task<> GetBoosterAtStart(std::vector<Core::PieceId> data, bool isSeabird);

    // After a win the model turns the moves that are left into boosters and sets them off in one go, so that the coins
    // they bring can be granted at once. The view shows it afterwards, step by step.
    int PlayOutWin();  // returns the coins
    Task<> ConsumeRemainingMoves(bool skipBoosterGeneration);
    Task<> LaunchRemainingBoosters(bool skipBoosterGeneration);

    void Created() override;
    void Started() override;
    void Update() override;
    void Destroyed() override;
    void Fields(FieldList& f) override;

protected:
    struct PendingInput
    {
        Vector2Int From, To;  // the same for a tap
        std::optional<Core::PowerUpType> Powerup;
        double TimeDelay = 0;  // seconds to wait once it is the next
        bool IsClick() const { return From == To; }
    };

    // The steps in which the kinds of board differ.
    virtual Core::GridCopy GenerateGridData() = 0;
    virtual Task<> GenerateGrid(Core::GridCopy cells, bool isReplay) = 0;
    virtual Task<> GenerateBoosters(std::vector<std::string> boosters, std::vector<std::string> seabirdBoosters) = 0;
    void MakeCells(int width, int height);
    void EmptyCells();  // of pieces, reservations and holds on the fill

    Service<GridViewServices> _services;
    float _cellSize = 1.1f;  // units
    bool _isInitializing = false;
    bool _boostersCreated = false;
    std::deque<PendingInput> _pendingInputs;

private:
    Task<> Begin();
    Task<> StartLevel(bool isReplay);
    void Quit();
    bool CountDown(PendingInput& input);  // true when it is due: in a replay, once the board is as it was
    void Handle(PendingInput input);
    struct PendingShuffle;
    struct Ending
    {
        bool IsStalled = false, HasFault = false;
    };
    void Enter(const Core::GridResult& result);
    Task<Ending> PlayTree(std::shared_ptr<Core::Change> tree);
    Task<> LimitTime(std::shared_ptr<Core::Change> tree, CancelToken over);
    Task<> WaitForEnd(std::shared_ptr<Core::Change> tree, int remainingMoves, bool isStalled);
    bool Leave(const Core::GridResult& result);  // false: the views had to be made anew
    bool IsStalled() const;
    void ReportStall(const Core::Change& tree);
    // A listener that fails must not keep the board from going on.
    template <class T> static void Tell(Topic<T>& topic, const T& message = {})
    {
        try
        {
            topic.Publish(message);
        }
        catch (...)
        {
            Log::Exception(std::current_exception(), "telling " + TypeName(typeid(T)));
        }
    }
    void ClearFill(bool clearAll = false);

    bool CheckForAnimationError(const Core::GridResult& result) const;
    void ResolveAnimationError(const Core::GridSnapshot& grid);
    void CreateFrom(const Core::PieceData& piece, Core::PieceLayer layer);
    void CreateBareChildren(PieceView& root, Vector2Int index, std::optional<Core::PieceLayer> layer);
    Core::PieceInstanceId GenerateNewInstanceId();
    void Release(PieceView& view);  // to its pool, or for good
    void ReleaseAll();

    int _maxTimePerDepth = 2000;   // milliseconds a tree may take for each level of its depth
    float _gridLockThreshold = 1;  // seconds without any movement
    bool _enforceMaxAnimationTime = true, _detectAnimationStall = true, _checkForAnimationErrors = true,
         _enablePool = true;

    int _width = 0, _height = 0;
    std::vector<std::unique_ptr<CellView>> _grid;  // column by column
    std::unordered_map<Core::PieceInstanceId, Ref<PieceView>> _pieceMap;
    std::vector<AnimationHandler*> _animationHandlers;
    FillAnimation* _fillHandler = nullptr;  // none on a merge board
    Trees _lastTree;
    std::vector<std::weak_ptr<const PendingShuffle>> _pendingShuffles;
    std::unordered_map<const Core::Change*, std::vector<Core::Change*>> _playingTreeSubChanges;
    Core::GridResult _result;
    std::deque<Core::GridResult> _conversions;  // of moves into boosters, still to be shown
    Core::GridResult _finalLaunch;
    Core::GridCopy _lastBoard;  // of a won level, once it is shown
    Core::GridCopy _gridData;
    std::optional<Core::PowerUpType> _selectedPowerup;
    double _lastChangeTime = 0;                        // until when something is known to move; game seconds
    int _debugMoveNum = 0, _rebuilds = 0, _start = 0;  // _start: how often the level was started anew
    bool _inited = false, _gridGenerated = false, _isGameEnded = false, _isFinalBoostersLaunched = false,
         _isForceCancelled = false;
};
