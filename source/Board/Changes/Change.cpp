#include "Board/Changes/ChangeTreeUtils.h"
#include "Board/Changes/Changes.h"
#include <algorithm>
#include <cmath>

namespace Core
{
// One pair a tree: forcing it also stops what cannot be interrupted.
struct Change::Sources
{
    CancelSource Force;
    CancelSource Soft{Force.Token()};
};

ChangeAlreadyPlayedException::ChangeAlreadyPlayedException(const Change& change)
    : std::logic_error("Change " + change.Name() + " is already played. Status: " + NameOf(change.Status))
{}

// ---- goals ----

void ViewGoalData::AddGoal(PieceInstanceId instance, int count)
{
    if (!instance.IsNone()) GoalType = ViewGoalType::PieceUnlock;
    ChangeCount.FindOrAdd(instance) += count;
    Count += count;
}

ViewGoalData ViewGoalData::RemoveGoal(int count)
{
    ViewGoalData taken;
    Count -= count;
    while (!ChangeCount.empty())
    {
        auto& [instance, left] = *ChangeCount.begin();
        if (count < left)
        {
            left -= count;
            taken.AddGoal(instance, count);
            break;
        }
        taken.AddGoal(instance, left);
        count -= left;
        ChangeCount.Erase(PieceInstanceId(instance));
        if (count < 1) break;
    }
    return taken;
}

void Change::AddGoal(PieceId id, int count, PieceInstanceId instance)
{
    if (ViewGoalData* goal = _goalChanges.Find(id)) goal->AddGoal(instance, count);
    else _goalChanges.FindOrAdd(id, instance, count, _memory);
}

void Change::AddGoal(const GoalMap& collectedGoals)
{
    for (const auto& [id, goal] : collectedGoals)
        for (const auto& [instance, count] : goal.ChangeCount) AddGoal(id, count, instance);
}

std::optional<ViewGoalData> Change::ApplyGoalChange(PieceId id, int count)
{
    if (!std::exchange(_isViewingGoals, true))
        for (const auto& [goalId, goal] : _goalChanges)
        {
            ViewGoalData& copy = _dynamicGoalChanges.FindOrAdd(goalId, _memory);
            for (const auto& [instance, units] : goal.ChangeCount) copy.ChangeCount.FindOrAdd(instance) = units;
            copy.Count = goal.Count;
            copy.GoalType = goal.GoalType;
        }
    ViewGoalData* goal = _dynamicGoalChanges.Find(id);
    if (!goal) return {};
    count = std::min(count, goal->Count);
    if (goal->Count - count > 0) return goal->RemoveGoal(count);
    ViewGoalData rest = *goal;
    _dynamicGoalChanges.Erase(id);
    return rest;
}

// ---- tree ----

void Change::Add(Change* change)
{
    if (!change) return;
    if (change->Parent) throw std::logic_error("Change already has parent. Parent: " + change->Parent->ToString());
    change->Parent = this;
    _subChanges.push_back(change);
}

void Change::Remove(Change* change)
{
    if (!change || change->Parent != this) return;
    _subChanges.erase(std::find(_subChanges.begin(), _subChanges.end(), change));
    change->Parent = nullptr;
}

const Change& Change::GetRoot() const
{
    const Change* root = this;
    while (root->Parent) root = root->Parent;
    return *root;
}

// ---- playing ----

void Change::SetPending()
{
    if (Status != PlayStatus::NotPlayed) throw ChangeAlreadyPlayedException(*this);
    Status = PlayStatus::Pending;
}

Change::StatusChanger Change::MarkPlaying()
{
    if (Status != PlayStatus::NotPlayed && Status != PlayStatus::Pending) throw ChangeAlreadyPlayedException(*this);
    Status = PlayStatus::Playing;
    return StatusChanger(Share(this));
}

static bool HasStarted(const Change& change)
{
    return change.Status == PlayStatus::Playing || change.Status == PlayStatus::Completed;
}

bool Change::WillChangeBePlayed() const
{
    if (HasStarted(*this)) return true;
    for (const Change* ancestor = Parent; ancestor; ancestor = ancestor->Parent)
    {
        if (!ancestor->NoCancelAfterPlay()) return false;
        if (HasStarted(*ancestor)) return !IsTreeCancelled();
    }
    return false;
}

bool Change::IsCompletedRecursive(const Change** incomplete) const
{
    if (incomplete) *incomplete = this;
    if (!IsCompleted()) return false;
    for (const Change* change : _subChanges)
        if (!change->IsCompletedRecursive(incomplete)) return false;
    if (incomplete) *incomplete = nullptr;
    return true;
}

bool Change::IsFillInParentChange() const
{
    if (!_isFillInParentChange) _isFillInParentChange = CheckIsFillInParentChange(this);
    return *_isFillInParentChange;
}

bool Change::CheckIsFillInParentChange(const Change* change)
{
    while (change && change->Type != ChangeType::Fill) change = change->Parent;
    return change != nullptr;
}

// ---- cancellation ----

void Change::InitializeCancellationSources()
{
    if (_sources) return;
    Change& root = GetRoot();
    if (root._isDisposed) return;
    if (!root._sources)
    {
        auto sources = std::make_shared<Sources>();
        root._sources = sources.get();
        _memory->Keep(std::move(sources));
    }
    _sources = root._sources;
}

CancelToken Change::CancellationToken()
{
    InitializeCancellationSources();
    if (_isDisposed || !_sources) return CancelToken::Cancelled();
    if (_sources->Force.IsCancelled()) return _sources->Force.Token();
    if (NoCancelAfterPlay() && HasStarted(*this)) return {};
    // What a move itself does is never taken back, only the fills after it: it will be shown even if it still waits.
    if (!Parent) return NoCancelAfterPlay() ? CancelToken() : _sources->Soft.Token();
    bool isOfMove = !Parent->Parent && Parent->Type != ChangeType::Fill;
    if (NoCancelAfterPlay()) return isOfMove ? CancelToken() : Parent->CancellationToken();
    return GetRoot()._isDisposed ? CancelToken::Cancelled() : _sources->Soft.Token();
}

bool Change::IsTreeCancelled() const
{
    for (const Change* change = this;; change = change->Parent)
    {
        if (change->_isDisposed) return true;
        if (!change->Parent) return change->_sources && change->_sources->Soft.IsCancelled();
    }
}

void Change::CancelTree()
{
    if (Sources* sources = GetRoot()._sources) sources->Soft.Cancel();
}

void Change::ForceCancelTree()
{
    InitializeCancellationSources();
    if (Sources* sources = GetRoot()._sources) sources->Force.Cancel();
}

void Change::Dispose()
{
    if (_isDisposed) return;
    _isDisposed = true;
    _sources = nullptr;
    OnDispose();
    for (Change* change : _subChanges) change->Dispose();
    if (!Parent) _memory->ReleaseOwned();  // the copies of the board are large, and the tree may be kept for a report
}

// ---- text ----

std::string Change::Name() const { return NameOf(Type) + "Change"; }
std::string Change::ToString() const { return "Core." + Name(); }

std::string Change::PrettyPrint() const
{
    std::string text;
    Print(text, "", false);
    return text;
}

void Change::Print(std::string& out, const std::string& indent, bool last) const
{
    out += indent + "+- " + Name() + " (" + NameOf(Status) + "){";
    AppendPrettyPrintInfo(out);
    out += "}\n";
    for (const Change* change : _subChanges)
        change->Print(out, indent + (last ? "   " : "|  "), change == _subChanges.back());
}

int ChangeTreeUtils::GetTotalChanges(const Change& root)
{
    int total = 1;
    root.ForAllSubChanges([&](Change&) { ++total; });
    return total;
}

int ChangeTreeUtils::GetDepth(const Change& change)
{
    int deepest = 0;
    for (const Change* sub : change.SubChanges()) deepest = std::max(deepest, GetDepth(*sub));
    return deepest + 1;
}

float ChangeTreeUtils::GetMaxCancelTime(const Change& change)
{
    if (change.SubChanges().empty()) return change.CancelTime();
    float sum = 0, most = 0;
    bool hasFill = false;
    for (const Change* sub : change.SubChanges())
    {
        float time = GetMaxCancelTime(*sub);
        sum += time;
        most = std::max(most, time);
        hasFill |= sub->Type == ChangeType::Fill;
    }
    return hasFill ? sum : most + change.CancelTime();
}
}  // namespace Core
