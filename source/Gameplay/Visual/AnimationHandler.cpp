#include "Gameplay/Visual/AnimationHandler.h"
#include "Engine/Motion/Tween.h"
#include "Framework/Utility/CatmullRomCurve.h"
#include "Gameplay/Pieces/Animation/PieceAnimationController.h"
#include "Gameplay/Visual/Changes/StruckPiece.h"

using namespace Core;

void AnimationHandler::Init(
    std::vector<AnimationHandler*> handlers, Topic<NeedTargetUpdate>& targetUpdate, IEndGameTrailFactory* endGameTrail)
{
    _handlers = std::move(handlers);
    _targetUpdatePublisher = &targetUpdate;
    _endGameTrail = endGameTrail;
}

AnimationHandler* AnimationHandler::GetHandler(std::span<AnimationHandler* const> handlers, ChangeType type)
{
    auto found =
        std::find_if(handlers.begin(), handlers.end(), [&](AnimationHandler* one) { return one->CanHandle(type); });
    return found == handlers.end() ? nullptr : *found;
}

Task<> AnimationHandler::PlayInParallel(
    GridView& grid, std::span<Change* const> changes, std::optional<TypeQuery> query) const
{
    std::vector<Task<>> playing;
    for (Change* change : changes)
    {
        if (!change || change->Status != PlayStatus::NotPlayed || (query && !query->IsTargetType(*change))) continue;
        if (AnimationHandler* handler = GetHandler(change->Type)) playing.push_back(handler->Play(grid, Share(change)));
        else
        {
            Log::Error("Failed to find handler for change: {0}", change->Name());
            (void)change->MarkPlaying();  // nothing to see; what follows from it is shown all the same
            playing.push_back(PlayInParallel(grid, change->SubChanges()));
        }
    }
    return playing.empty() ? Task<>() : playing.size() == 1 ? playing.front() : All(std::move(playing));
}

Task<> AnimationHandler::PlayBeside(GridView& grid, Task<> play, std::shared_ptr<Tasks> beside) const
{
    co_await play.Ended();
    beside->insert(beside->begin(), std::move(play));
    co_await All(std::move(*beside));
    grid.SetAnimationChanged();
}

// ---- waiting ----

Task<> AnimationHandler::WaitForTask(GridView& grid, Task<> task, CancelToken token) const
{
    for (grid.SetAnimationChanged(); task.IsPending(); grid.SetAnimationChanged()) co_await At(Moment::Late, token);
}

Task<> AnimationHandler::WaitForPieceToBeReady(GridView& grid, PiecePointer piece, CancelToken token) const
{
    token.ThrowIfCancelled();
    while (!grid.IsValid(piece, true)) co_await NextFrame(token);
}

Task<std::vector<PieceViewHandle>> AnimationHandler::WaitForPiecesToBeReady(
    GridView& grid, Pointers pieces, ChangePointer change, bool forceCheck) const
{
    std::vector<PieceViewHandle> ready;
    std::vector<Change*> own{change.get()};
    change->ForAllSubChanges([&](Change& sub) { own.push_back(&sub); });

    auto areReady = [&] {
        ready.clear();
        for (const PiecePointer& piece : pieces)
        {
            PieceViewHandle view = grid.GetPiece(piece);
            if (!view)
            {
                if (forceCheck || WillPieceToBeCreating(grid, piece, own)) return false;
            }
            else if (IsOnItsWay(grid, *change, piece)) return false;
            else ready.push_back(view);
        }
        return true;
    };
    if (pieces.empty()) co_return ready;
    change->CancellationToken().ThrowIfCancelled();
    while (!areReady()) co_await NextFrame(change->CancellationToken());
    co_return ready;
}

Task<> AnimationHandler::WaitForAffectingPiecesToBeReady(GridView& grid, ChangePointer change) const
{
    Pointers pieces;
    for (Change* sub : change->SubChanges())
        if (auto* destroy = As<DestroyChange>(sub)) pieces.push_back(destroy->Piece);
        else if (auto* damage = As<DamageChange>(sub)) pieces.push_back(damage->Piece);
    if (auto* move = As<ValidMoveChange>(change.get())) pieces.insert(pieces.end(), {move->From(), move->To()});
    return WaitForPiecesToBeReady(grid, std::move(pieces), std::move(change));
}

static bool Creates(const Change& change, PieceInstanceId piece)
{
    const auto* merge = As<MergeChange>(&change);
    const auto* creation = As<CreatePieceChange>(&change);
    const auto* launch = As<LaunchChange>(&change);
    return (merge && merge->CreatedBooster.InstanceId == piece) || (creation && creation->Piece.InstanceId == piece) ||
           (launch && launch->PieceToCreate && launch->PieceToCreate->InstanceId == piece) ||
           std::ranges::any_of(
               change.GetAllPiecesToCreate(), [&](const NewPieceData& one) { return one.InstanceId == piece; });
}

bool AnimationHandler::WillPieceToBeCreating(
    const GridView& grid, const PiecePointer& piece, std::span<Change* const> ownChanges)
{
    auto willCreate = [&](Change* change) {
        if (change->Status == PlayStatus::Completed || !Creates(*change, piece.Id)) return false;
        bool isTakenBack = change->Status != PlayStatus::Playing && change->CancellationToken().IsCancelled();
        return !isTakenBack && std::ranges::find(ownChanges, change) == ownChanges.end();
    };
    return std::ranges::any_of(grid.PlayingTree(), [&](const ChangePointer& tree) {
        return willCreate(tree.get()) || std::ranges::any_of(grid.PlayingTreeSubChanges(*tree), willCreate);
    });
}

// The move that was to bring the piece to that place.
static const MoveData* FindWay(const Change& root, const PiecePointer& piece)
{
    const MoveData* way = nullptr;
    auto search = [&](const Change& change) {
        const auto* fill = way ? nullptr : As<FillChange>(&change);
        if (fill) way = FindMoveTo(*fill, piece);
    };
    search(root);
    root.ForAllSubChanges(search);
    return way;
}

bool AnimationHandler::NeverComes(const GridView& grid, const Change& change, const PiecePointer& piece)
{
    if (change.IsMissed) return true;
    const MoveData* way = change.IsTreeCancelled() ? FindWay(change.GetRoot(), piece) : nullptr;
    if (way && way->Status == PlayStatus::NotPlayed) return true;
    return !grid.GetPiece(piece) && !WillPieceToBeCreating(grid, piece, {});
}

Task<> AnimationHandler::Glide(PieceViewHandle piece, Vector3 to, double seconds, Ease curve, CancelToken token) const
{
    if (!piece || piece->IsMovingByFill) co_return;
    CancelSource over(piece->Owner().Use(), token);
    co_await Move(piece->Owner(), to, seconds, {.Curve = curve}).KillWith(over.Token()).Done();
}

void AnimationHandler::Animate(const PieceViewHandle& piece, PieceAnimation state, CancelToken token)
{
    if (piece && piece->AnimationController()) piece->AnimationController()->Play(state, std::move(token)).Forget();
}

Task<> AnimationHandler::WaitForAnimation(
    GridView& grid, PieceViewHandle piece, PieceAnimation state, CancelToken token) const
{
    piece.ThrowIfNull();
    PieceAnimationController* controller = piece->AnimationController();
    return controller ? WaitForTask(grid, controller->Play(state, token), token) : Task<>();
}

// ---- goals ----

bool AnimationHandler::ApplyGoalChange(Change& change, const PieceViewHandle& piece) const
{
    return ApplyGoalChange(change, piece->TargetId(), *piece);
}

bool AnimationHandler::ApplyGoalChange(Change& change, PieceId id, const PieceView& from) const
{
    auto goal = change.ApplyGoalChange(id, 1);
    if (goal) _targetUpdatePublisher->Publish({id, from.Layer(), std::move(*goal), {from.FlightStart()}});
    return goal.has_value();
}

bool AnimationHandler::ApplyGoalChange(Change& change, std::span<const PieceViewHandle> pieces) const
{
    if (pieces.empty()) return false;
    const PieceView& first = *pieces.front();
    auto goal = change.ApplyGoalChange(first.TargetId(), int(pieces.size()));
    if (!goal) return false;
    std::vector<Vector3> from;
    for (const PieceViewHandle& piece : pieces)
        if (piece) from.push_back(piece->FlightStart());
    _targetUpdatePublisher->Publish({first.TargetId(), first.Layer(), std::move(*goal), std::move(from)});
    return true;
}

bool AnimationHandler::ApplyCoinGoalChange(Change& change, const PieceView& from) const
{
    auto goal = change.ApplyGoalChange(PieceId::Coin, std::numeric_limits<int>::max());
    if (!goal) return false;
    std::vector<Vector3> places(size_t(std::max(0, goal->Count)), from.FlightStart());
    _targetUpdatePublisher->Publish({PieceId::Coin, from.Layer(), std::move(*goal), std::move(places)});
    return true;
}

// ---- flights ----

// An object returned to its pool in mid-flight may be in use elsewhere by now, so it is left alone.

Task<> AnimationHandler::PlayLinearMove(PieceView& piece, Vector3 from) const
{
    CancelToken use = piece.Owner().Use();
    SceneObject& moved = piece.GetVisualParent();
    Vector3 home = moved.LocalPosition();
    moved.SetPosition({from.X, from.Y, 0});
    co_await LocalMove(moved, {home.X, home.Y, 0}, 0.4, {.Curve = OutBack}).KillWith(use).Done();
    if (!use.IsCancelled()) moved.SetLocalPosition({});
}

Task<> AnimationHandler::PlayCurveMove(PieceView& piece, Vector3 from, int orderInSky) const
{
    if (!_endGameTrail) co_return;
    CancelToken use = piece.Owner().Use();
    piece.SetLayerAndOrder("Sky", orderInSky);
    co_await Fly(piece.GetVisualParent(), from, use).Ended();
    if (!use.IsCancelled()) piece.RevertLayerAndOrder();
}

Task<> AnimationHandler::PlayCurveMove(SceneObject& object, Vector3 from) const
{
    return _endGameTrail ? Fly(object, from, object.Use()) : Task<>();
}

Task<> AnimationHandler::Fly(SceneObject& object, Vector3 from, CancelToken use) const
{
    Ref<SceneObject> trail = _endGameTrail->Create().Owner();  // the trail is destroyed with the object
    trail->SetActive(false);
    Vector3 home = object.LocalPosition();
    object.SetPosition({from.X, from.Y, 0});
    trail->SetParent(object);
    trail->SetLocalPosition({});

    bool bendsDown = object.In().Get<::Random>().Unit() > 0.5f;
    auto way = CatmullRomCurve::GetTwoPointCurve(object.LocalPosition(), {home.X, home.Y, 0}, bendsDown, 2);
    Motion flight = LocalFollow(object, {way.begin() + 1, way.end()}, 15, {.Curve = InQuad, .BySpeed = true});
    trail->SetActive(true);
    co_await flight.KillWith(use).Done();
    if (!use.IsCancelled())
    {
        PlayForget(_moveEndSFX);
        object.SetLocalPosition({});
    }
    if (trail) trail->Dispose();
}
