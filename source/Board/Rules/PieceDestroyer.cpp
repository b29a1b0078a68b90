#include "Board/Rules/PieceDestroyer.h"
#include "Board/Grid/LockedPieces.h"
#include "Board/Level/GoalTracker.h"
#include "Board/Rules/Nesting.h"
#include "Engine/Base/Log.h"
#include <algorithm>

namespace Core
{
namespace
{
constexpr Vector2Int Nowhere{-1, -1};

// Pieces that own or hurt each other in a ring must not hang the game; no authored family comes near these.
constexpr int MostOwners = 64;
constexpr int MostNestedHits = 256;

bool IsSoil(PieceId id) { return id == PieceId::Soil || id == PieceId::SoilChild; }
bool TakesParent(const DamageData* rules) { return rules && rules->DestroyParentOnDestroy; }
bool HitsAnyChild(const DamageData* rules)
{
    return rules && rules->DestroyChildOnDamage && !rules->DestroyChildOnOrder;
}
bool HitsChildrenInOrder(const DamageData* rules)
{
    return rules && rules->DestroyChildOnDamage && rules->DestroyChildOnOrder;
}

// The subject's own mask and state. A hit of the wrong kind was not felt, so its damager may come again.
bool Accepts(PieceData& piece, const Hit& hit)
{
    if (!Has(piece.AcceptedDamage(), hit.Type))
    {
        piece.RemoveDamager(hit.Damager.Value);
        return false;
    }
    return hit.Type == DamageType::Booster || !Has(piece.AcceptedDamage(), DamageType::OnlyDamagerPiece) ||
           hit.By == piece.Damager;
}
}  // namespace

void PieceDestroyer::Init(GridData& gridData, GoalTracker& goalTracker, LockedPiecesLogic& lockedPiecesLogic)
{
    _gridData = &gridData;
    _goalTracker = &goalTracker;
    _lockedPiecesLogic = &lockedPiecesLogic;
}

void PieceDestroyer::Damage(Cell* cell, const Hit& hit, ChangeList& output)
{
    if (!cell) return;
    if (PieceData* top = cell->Top())
    {
        bool isBlocker = top->IsBlocker;
        Damage(*top, hit, output);
        if (isBlocker) return;
    }
    if (PieceData* middle = cell->Middle())
    {
        bool isBlocker = middle->IsBlocker;
        if (middle->Id != PieceId::fakeChildNoDamage) Damage(*middle, hit, output);
        if (isBlocker) return;
    }
    if (PieceData* bottom = cell->Bottom()) Damage(*bottom, hit, output);
}

void PieceDestroyer::DamageSurroundings(Vector2Int centre, const Hit& hit, ChangeList& output)
{
    for (Vector2Int step : {Vector2Int{-1, 0}, Vector2Int{1, 0}, Vector2Int{0, -1}, Vector2Int{0, 1}})
        Damage(_gridData->GetCell(centre + step), hit, output);
}

// A hit climbs to the topmost owner. Only a piece that takes its parent with it keeps the hits to itself, until its
// last point of health.
bool PieceDestroyer::Damage(PieceData& struck, const Hit& hit, ChangeList& output)
{
    PieceData *piece = &struck, *child = nullptr;
    for (int owners = 0; owners < MostOwners; ++owners)
    {
        bool keepsHit = TakesParent(piece->Damage()) && !(piece->HasHealth && piece->Health == 1);
        if (keepsHit || !piece->HasRoot()) return DamageInternal(*piece, hit, child, output);

        PieceData* root = _gridData->GetRootOf(*piece);
        if (!root) return false;
        child = piece;
        piece = root;
    }
    Log::Error("Pieces own each other around " + struck.ToString());
    return false;
}

bool PieceDestroyer::DamageInternal(PieceData& piece, const Hit& hit, PieceData* struckChild, ChangeList& output)
{
    if (!piece.IsDamagable() || _lockedPiecesLogic->IsLocked(&piece)) return false;
    if (hit.TempLock && hit.TempLock->IsLocked(&piece)) return false;
    if (_nestedHits >= MostNestedHits)
    {
        Log::Error("Hits follow one another without end at " + piece.ToString());
        return false;
    }
    Nesting nesting(_nestedHits);

    if (struckChild && struckChild->IsDamagableIndividual())
    {
        DamageIndividualChild(piece, *struckChild, hit, output);
        return true;
    }

    bool isHurt = CanBeDamaged(piece, hit);
    if (!isHurt && HitsAnyChild(piece.Damage())) isHurt = DamageHittedChild(piece, hit, output);
    if (isHurt) ApplyDamageOnPiece(piece, hit, false, output);
    if (hit.TempLock) hit.TempLock->Lock(piece.UniqueId);
    return true;
}

// Child and owner both lose health, unjudged. The child is hurt first, but told of last.
void PieceDestroyer::DamageIndividualChild(PieceData& piece, PieceData& child, const Hit& hit, ChangeList& output)
{
    auto ofChild = ptrdiff_t(output.size());
    ApplyDamageOnPiece(child, hit, false, output);
    auto ofPiece = ptrdiff_t(output.size());
    ApplyDamageOnPiece(piece, hit, true, output);
    if (!IsSoil(piece.Id))
    {
        std::rotate(output.begin() + ofChild, output.begin() + ofPiece, output.end());
        return;
    }

    // Soil is shown as one: what became of the part belongs to the end of the whole, or is not told at all.
    auto* end = size_t(ofPiece) < output.size() ? As<DestroyChange>(output[size_t(ofPiece)]) : nullptr;
    if (end)
    {
        end->HitedChild = child.Pointer();
        end->AddRange(std::span(output).subspan(size_t(ofChild), size_t(ofPiece - ofChild)));
    }
    output.erase(output.begin() + ofChild, output.begin() + ofPiece);
}

bool PieceDestroyer::CanBeDamaged(PieceData& piece, const Hit& hit)
{
    // The subject's health and mask decide; the register remembers which sweeps were felt.
    PieceData* subject = &piece;
    PieceData* registrar = nullptr;
    for (int owners = 0; !registrar; ++owners)
    {
        if (!subject->Damage()) return false;
        PieceData* root = _gridData->GetRootOf(*subject);
        if (!root || TakesParent(subject->Damage()) || owners == MostOwners) registrar = subject;
        else if (HitsAnyChild(subject->Damage())) registrar = root->Damage() ? root : subject;
        else subject = root;
    }

    if (!subject->HasHealth || subject->Health < 1) return false;
    if (_gridData->IsInitEnoughGoal(*subject) || _lockedPiecesLogic->IsLocked(subject)) return false;

    int damager = hit.Damager.Value;
    if (!hit.Damager.IsNone() && !registrar->Damage()->DamagePerCell)
    {
        if (registrar->HasDamager(damager)) return false;
        registrar->AddDamager(damager);
    }
    if (!hit.Damager.IsNone() && registrar->Damage()->CheckParentDamagers && registrar->HasDamager(damager))
        return false;

    if (hit.Type == DamageType::BackStab) return true;
    bool isBehindChildren = !subject->ChildrenPieces().empty() && subject->Damage()->DestroyChildOnDamage;
    if (hit.Type == DamageType::PowerUp && subject->Id != PieceId::Disco && !isBehindChildren) return true;
    return Accepts(*subject, hit);
}

void PieceDestroyer::ApplyDamageOnPiece(PieceData& piece, const Hit& hit, bool targetForEachChild, ChangeList& output)
{
    if (!piece.HasHealth || _gridData->IsInitEnoughGoal(piece)) return;

    const HealthData& rules = *piece.HealthRules();
    PieceId goal = piece.TargetId();
    bool isCollected = false;
    if (piece.Template->DeActiveAfterReachedGoal)
    {
        // Worn down only as far as the goal needs it, then left standing.
        if (piece.Health <= 0)
        {
            output.push_back(Destroy(piece, targetForEachChild));
            return;
        }
        isCollected = rules.TargetPerDamage && _goalTracker->CollectGoal(goal);
        if (!isCollected) return;
        piece.MinesHealth(hit.Type == DamageType::BackStab);
    }
    else
    {
        const int healthBefore = piece.Health;
        piece.MinesHealth(hit.Type == DamageType::BackStab);
        if (piece.Health <= 0)
        {
            DestroyChange* end = Destroy(piece, targetForEachChild);
            // A drill takes all health at once: neither the view nor a rollback may wait for the hits in between.
            if (end && healthBefore > 1) end->ForceDestroy = true;
            output.push_back(end);
            return;
        }
        isCollected = rules.TargetPerDamage && _goalTracker->CollectGoal(goal);
    }

    auto* change = _gridData->New<DamageChange>(piece.Pointer());
    output.push_back(change);
    if (isCollected) change->AddGoal(goal, 1);
    if (piece.Template->DeActiveAfterReachedGoal) return;

    if (rules.DestroyOnGoalReached && _goalTracker->GetRemainingGoal(goal) == 0) DestroyKind(piece.Id, *change);
    if (HitsChildrenInOrder(piece.Damage()))
    {
        ChangeList changes = _gridData->Changes().List();
        DamageLastChild(piece, {hit.Type, hit.By, PieceInstanceId::None, hit.TempLock}, changes);
        change->AddRange(changes);
    }
}

// The goal is reached: every piece of the kind leaves the board, uncounted.
void PieceDestroyer::DestroyKind(PieceId kind, Change& parent)
{
    _gridData->ForEachPieceWithId(kind, [&](PieceData& piece) {
        if (piece.HasHealth && !piece.HealthRules()->NeverDestroys) piece.Health = 0;
        DestroyChange* change = _gridData->DeletePiece(piece.Pointer());
        if (change) change->ForceDestroy = true;
        parent.Add(change);
    });
}

// A blast takes the last child, any other hit the last one that feels it.
bool PieceDestroyer::DamageHittedChild(PieceData& piece, const Hit& hit, ChangeList& output)
{
    int damager = hit.Damager.Value;
    if (piece.ChildrenPieces().empty()) return false;
    if (hit.Type == DamageType::Booster)
    {
        if (piece.HasDamager(damager)) return false;
        bool isHit = DamageLastChild(piece, hit, output);
        piece.AddDamager(damager);
        return isHit;
    }

    for (size_t i = piece.ChildrenPieces().size(); i-- > 0;)
    {
        PieceData* child = GetHittableChild(piece, i);
        if (!child || !CanBeDamaged(*child, {hit.Type, hit.By})) continue;
        return !piece.HasDamager(damager) && DamageChild(piece, i, *child, hit, output);
    }
    return false;
}

bool PieceDestroyer::DamageLastChild(PieceData& piece, const Hit& hit, ChangeList& output)
{
    for (size_t i = piece.ChildrenPieces().size(); i-- > 0;)
        if (PieceData* child = GetHittableChild(piece, i)) return DamageChild(piece, i, *child, hit, output);
    return false;
}

PieceData* PieceDestroyer::GetHittableChild(const PieceData& piece, size_t index) const
{
    PieceData* child = _gridData->Find(piece.ChildrenPieces()[index]);
    return child && child->Id != PieceId::FakeChild ? child : nullptr;
}

bool PieceDestroyer::DamageChild(PieceData& piece, size_t index, PieceData& child, const Hit& hit, ChangeList& output)
{
    bool isHit = DamageInternal(child, hit, nullptr, output);
    auto& children = piece.ChildrenPieces();
    bool isListed = index < children.size() && children[index] == child.UniqueId;
    if (child.HasHealth && child.Health < 1 && isListed) children.erase(children.begin() + ptrdiff_t(index));
    return isHit;
}

DestroyChange* PieceDestroyer::Destroy(PieceData& struck, bool targetForEachChild)
{
    PieceData* piece = &struck;
    for (int owners = 0; owners < MostOwners && !piece->IsDamagableIndividual(); ++owners)
    {
        PieceData* root = _gridData->GetRootOf(*piece);
        if (!root || (root->Damage() && root->Damage()->DestroyChildOnDamage)) break;
        piece = root;
        targetForEachChild = false;
    }
    return DestroyOwn(*piece, targetForEachChild);
}

DestroyChange* PieceDestroyer::DestroyOwn(PieceData& piece, bool targetForEachChild)
{
    if (_lockedPiecesLogic->IsLocked(&piece)) return nullptr;
    if (piece.Type == PieceType::Booster)
    {
        // A booster that already waits for its launch keeps its timer.
        if (!piece.IsLaunched && piece.LaunchTimer < 0) piece.LaunchNow();
        return nullptr;
    }

    DestroyChange* change = _gridData->DeletePiece(piece.Pointer());
    if (!change) return nullptr;
    // It goes with all its health: neither the view nor a rollback may wait for hits to wear it down.
    if (piece.HasHealth && piece.Health > 1) change->ForceDestroy = true;

    PieceId goal = piece.TargetId();
    if (targetForEachChild) CollectGoalOfChildren(piece, *change);
    else if (_goalTracker->CollectGoal(goal)) change->AddGoal(goal, 1);

    if (PieceData* next = _goalTracker->GetDamagePerGoal(*_gridData, piece.Id))
    {
        change->AddGoal(goal, 1, next->UniqueId);
        ChangeList changes = _gridData->Changes().List();
        Damage(*next, {DamageType::SpecificPieceMatch, piece.Id, piece.UniqueId}, changes);
        change->AddRange(changes);
    }
    return change;
}

void PieceDestroyer::CollectGoalOfChildren(const PieceData& piece, DestroyChange& change)
{
    const auto& children = piece.ChildrenPieces();
    for (Change* subChange : change.SubChanges())
    {
        auto* child = As<DestroyChange>(subChange);
        if (!child || std::ranges::find(children, child->Piece.Id) == children.end()) continue;
        if (_goalTracker->CollectGoal(piece.TargetId())) child->AddGoal(piece.TargetId(), 1);
    }
}

Change* PieceDestroyer::ApplyDetectedShape(DetectedShape& found, bool isAutoMatch)
{
    Vector2Int origin = GetOriginalPieceCoord(found);
    PieceInstanceId damager = GetNewDamager();
    GoalMap goals(&_gridData->Changes());
    ChangeList output = _gridData->Changes().List();
    auto matched = _gridData->Changes().List<PiecePointer>();
    if (_gridData->MakesBooster(found.ShapeType)) _boosterPlace = origin;

    // Matched pieces never hurt each other: each stays locked until its own removal.
    for (const PieceData* piece : found.Pieces) _lockedPiecesLogic->Lock(*piece);
    for (PieceData* piece : found.Pieces)
    {
        if (!_gridData->IsValid(piece->Pointer())) continue;
        Vector2Int coord = piece->Coord;

        _lockedPiecesLogic->Lock(origin, true);
        DamageSurroundings(coord, {DamageType::NearMatch, piece->Id, damager}, output);
        _lockedPiecesLogic->Unlock(origin);
        if (!_gridData->IsValid(piece->Pointer())) continue;

        matched.push_back(piece->Pointer());
        _lockedPiecesLogic->Unlock(*piece);
        if (Change* destroyed = Destroy(*piece, false)) TakeOver(*destroyed, goals, output);
        Damage(_gridData->GetCell(coord), {DamageType::Match, piece->Id, piece->UniqueId}, output);
    }

    _boosterPlace.reset();
    // Of two shapes that share their pieces the first takes them all: then there is no place for a second booster.
    const PieceData* booster = _gridData->IsValid(origin) ? _gridData->CreatePiece(found.ShapeType, origin) : nullptr;
    Change* result = MakeMatchChange(booster, matched, isAutoMatch);
    result->AddGoal(goals);
    result->AddRange(output);
    return result;
}

Change* PieceDestroyer::MakeMatchChange(
    const PieceData* booster, std::span<const PiecePointer> matched, bool isAutoMatch)
{
    if (booster) return _gridData->New<MergeChange>(NewPieceData::FromPiece(*booster), matched, isAutoMatch);

    auto* match = _gridData->New<MatchChange>(isAutoMatch);
    match->DestroyedCells.emplace(matched.begin(), matched.end(), &match->Memory());
    return match;
}

// The match stands for the removal of its pieces: it takes over their goals and, in reverse order, what they caused.
void PieceDestroyer::TakeOver(Change& destroyed, GoalMap& goals, ChangeList& output)
{
    for (const auto& [goal, record] : destroyed.GoalChanges())
        for (const auto& [instance, count] : record.ChangeCount)
            goals.FindOrAdd(goal, &_gridData->Changes()).AddGoal(instance, count);
    while (!destroyed.SubChanges().empty())
    {
        output.push_back(destroyed.SubChanges().back());
        destroyed.Remove(output.back());
    }
}

Vector2Int PieceDestroyer::GetOriginalPieceCoord(DetectedShape& found)
{
    if (found.SelectedPiece && found.SelectedPiece->Coord != Nowhere) return found.SelectedPiece->Coord;
    if (found.Pieces.empty()) return Nowhere;

    std::ranges::sort(
        found.Pieces, {}, [](const PieceData* piece) { return std::pair(piece->Coord.X, piece->Coord.Y); });
    Vector2Int middle = found.Pieces[found.Pieces.size() / 2]->Coord;
    if (middle != Nowhere) return middle;
    auto onBoard = std::ranges::find_if(found.Pieces, [](const PieceData* piece) { return piece->Coord != Nowhere; });
    return onBoard == found.Pieces.end() ? Nowhere : (*onBoard)->Coord;
}
}  // namespace Core
