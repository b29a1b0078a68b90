#pragma once
#include "Board/Changes/ChangeMemory.h"
#include "Board/Grid/PlaceMap.h"
#include "Board/Pieces/PieceId.h"
#include "Board/Pieces/PiecePointer.h"
#include "Engine/Base/Cancel.h"
#include <concepts>
#include <span>

class FieldList;

namespace Core
{
struct NewPieceData;

// clang-format off
enum class ChangeType : uint8_t
{
    CreatePiece, Damage, Destroy, Fill, GameWin, Launch, Match, MatchFailed, Merge, MoveFailed, Nothing, PowerUp,
    PreLaunch, Shuffle, ValidMove, MergeFailed, SelectPiece, Hit, Dummy, DamagableState, BackwardMove,
};
// clang-format on

// How far the board view has come with a change, or with one move of a fill. Pending: handed to an animation.
enum class PlayStatus : uint8_t { NotPlayed, Playing, Completed, Pending };

enum class ViewGoalType : uint8_t { Normal, PieceUnlock };

// Progress of one goal made by one change.
struct ViewGoalData
{
    ViewGoalData() = default;
    explicit ViewGoalData(std::pmr::memory_resource* memory) : ChangeCount(memory) {}
    ViewGoalData(
        PieceInstanceId instance, int count, std::pmr::memory_resource* memory = std::pmr::get_default_resource())
        : ChangeCount(memory), Count(count)
    {
        ChangeCount.FindOrAdd(instance) = count;
    }

    PlaceMap<PieceInstanceId, int> ChangeCount;  // by piece; None collects what belongs to no particular one
    int Count = 0;
    ViewGoalType GoalType = ViewGoalType::Normal;

    void AddGoal(PieceInstanceId instance, int count);
    ViewGoalData RemoveGoal(int count);  // answers what was taken off
    bool IsContainGoalFor(PieceInstanceId instance) const { return ChangeCount.Find(instance); }
};
using GoalMap = PlaceMap<PieceId, ViewGoalData>;

class Change;

struct ChangeAlreadyPlayedException : std::logic_error
{
    explicit ChangeAlreadyPlayedException(const Change& change);
};

// A node of what happened in a request. Made with ChangeMemory::New (GridData::New); hold one beyond the request as a
// std::shared_ptr from Share(), which keeps the whole tree.
class Change
{
public:
    static constexpr float MinCancelTime = 0.5f, MaxCancelTime = 5.0f;  // seconds

    Change(const Change&) = delete;
    Change& operator=(const Change&) = delete;

    const ChangeType Type;
    PlayStatus Status = PlayStatus::NotPlayed;
    bool IsMissed = false;  // set by a rollback: the piece it is about will not have come there when it is shown

    virtual float CancelTime() const = 0;
    virtual bool NoCancelAfterPlay() const { return false; }  // cannot be interrupted once it plays
    virtual std::span<const NewPieceData> GetAllPiecesToCreate() const { return {}; }
    virtual bool IsCompleted() const { return Status == PlayStatus::Completed || !WillChangeBePlayed(); }
    virtual void AppendPrettyPrintInfo(std::string&) const {}
    virtual std::string ToString() const;
    virtual void Fields(FieldList& f) const;  // for reports
    std::string Name() const;                 // of the class, such as "MatchChange"

    // Tree. An absent change is ignored.
    void Add(Change* change);
    void AddRange(std::span<Change* const> changes)
    {
        for (Change* change : changes) Add(change);
    }
    void Remove(Change* change);
    void RemoveSubChangeAt(size_t index) { _subChanges.erase(_subChanges.begin() + ptrdiff_t(index)); }
    std::span<Change* const> SubChanges() const { return _subChanges; }
    Change* Parent = nullptr;
    const Change& GetRoot() const;
    Change& GetRoot() { return const_cast<Change&>(std::as_const(*this).GetRoot()); }

    // Every descendant: the direct children, then all that the first one has, and so on.
    template <class Visit> void ForAllSubChanges(Visit&& visit) const
    {
        for (size_t i = 0; i < _subChanges.size(); ++i) visit(*_subChanges[i]);
        for (size_t i = 0; i < _subChanges.size(); ++i) _subChanges[i]->ForAllSubChanges(visit);
    }
    template <class T> std::vector<T*> GetSubChangesOfType(bool recursive) const;

    // Goals
    void AddGoal(PieceId id, int count, PieceInstanceId instance = PieceInstanceId::None);
    void AddGoal(const GoalMap& collectedGoals);
    const GoalMap& GoalChanges() const { return _goalChanges; }
    std::optional<ViewGoalData> ApplyGoalChange(PieceId id, int count);  // consumes what the view shows

    // Playing
    void SetPending();
    class StatusChanger
    {
    public:
        explicit StatusChanger(std::shared_ptr<Change> change) : _change(std::move(change)) {}
        StatusChanger(StatusChanger&&) = default;
        ~StatusChanger()
        {
            if (_change) _change->Status = PlayStatus::Completed;
        }

    private:
        std::shared_ptr<Change> _change;
    };
    [[nodiscard]] StatusChanger MarkPlaying();  // completed when the handle goes
    bool WillChangeBePlayed() const;            // it has been or is still going to be shown
    bool IsCompletedRecursive(const Change** incomplete = nullptr) const;
    bool IsFillInParentChange() const;                            // it is or lies below a fill; remembered
    static bool CheckIsFillInParentChange(const Change* change);  // the same, found anew

    // Cancellation, shared by the tree
    CancelToken CancellationToken();
    bool IsTreeCancelled() const;
    void CancelTree();  // softly: what cannot be interrupted plays on
    void ForceCancelTree();
    void Dispose();

    std::string PrettyPrint() const;
    ChangeMemory& Memory() const { return *_memory; }

protected:
    Change(ChangeMemory& memory, ChangeType type)
        : Type(type), _memory(&memory), _subChanges(&memory), _goalChanges(&memory), _dynamicGoalChanges(&memory)
    {}
    ~Change() = default;  // never run

private:
    struct Sources;
    void InitializeCancellationSources();
    void Print(std::string& out, const std::string& indent, bool last) const;
    virtual void OnDispose() {}

    ChangeMemory* _memory;
    std::pmr::vector<Change*> _subChanges;
    GoalMap _goalChanges;         // fixed once the tree is built
    GoalMap _dynamicGoalChanges;  // a copy that the view uses up
    Sources* _sources = nullptr;
    mutable std::optional<bool> _isFillInParentChange;
    bool _isDisposed = false;
    bool _isViewingGoals = false;
};

// The change as a T, if it is one; subclasses count.
template <std::derived_from<Change> T> T* As(Change* change)
{
    return change && T::Is(change->Type) ? static_cast<T*>(change) : nullptr;
}
template <std::derived_from<Change> T> const T* As(const Change* change)
{
    return change && T::Is(change->Type) ? static_cast<const T*>(change) : nullptr;
}

// Keeps the change and its whole tree.
template <std::derived_from<Change> T> std::shared_ptr<T> Share(T* change)
{
    return change ? std::shared_ptr<T>(change->Memory().shared_from_this(), change) : nullptr;
}

template <class T> std::vector<T*> Change::GetSubChangesOfType(bool recursive) const
{
    std::vector<T*> found;
    auto visit = [&](Change& change) {
        if (T* one = As<T>(&change)) found.push_back(one);
    };
    if (recursive) ForAllSubChanges(visit);
    else
        for (Change* change : _subChanges) visit(*change);
    return found;
}
}  // namespace Core
