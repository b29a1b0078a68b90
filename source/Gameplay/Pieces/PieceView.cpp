#include "Gameplay/Pieces/PieceView.h"
#include "Engine/Base/Format.h"
#include "Engine/Data/Assets.h"
#include "Engine/Tasks/Loop.h"
#include "Gameplay/Pieces/Animation/PieceAnimationController.h"
#include "Gameplay/Pieces/Health/PieceHealth.h"
#include "Gameplay/Pieces/Health/PieceStateChanger.h"

void PieceView::Created()
{
    if (Rules() && Rules()->Health) _health = Owner().Find<PieceHealth>();
    if (!_animationController) _animationController = Owner().FindInChildren<PieceAnimationController>();
    if (!_stateChanger) _stateChanger = Owner().FindInChildren<PieceStateChanger>();
    if (_animationController) _animationController->SetPieceView(*this);
    for (Renderer* renderer : Owner().AllInChildren<Renderer>())
    {
        _renderers.push_back(renderer);
        if (auto* figure = dynamic_cast<Skeleton*>(renderer)) _figures.emplace_back(*figure, figure->Speed());
        if (auto* sprite = dynamic_cast<Sprite*>(renderer);
            sprite && !sprite->Shown && sprite->Owner().Name == "Picture")
            sprite->Shown = _pieceIcon;
    }
    _looks.Init(Owner());
    if (_doneTargetUpdate)
        _doneTargetUpdate->Subscribe(Life(), [this](const Core::DoneTargetUpdate& update) {
            if (!UniqueId.IsNone() && update.Id == Id()) OnDoneTargetUpdate.Publish(update);
        });
}

void PieceView::OnPoolSpawned(Core::PieceId, Core::PieceInstanceId uniqueId)
{
    IsDestroyed = false;
    UniqueId = uniqueId;
    _looks.Reset();
    if (_replacement) ShowReplacement().Forget();
    SetMask(false);
    SetActiveAnimRenderers(true);
    IsAnimating = false;
    Spawned.Publish();
    _spawnTime = Owner().Loop().Time();
}

void PieceView::OnPoolDespawned()
{
    UserCreated = IsFake = IsLaunchFake = false;
    UniqueId = Core::PieceInstanceId::None;
    if (_animationController) _animationController->KillCurrent();
    SetCoord(NoCell);
    _looks.Reset();
    BackToPool.Publish();
    IsMovingByFill = false;  // the next piece has no part in what this one was doing
    Root = {};
    ChildrenPieces.clear();
    VisualChildrens.clear();
    HitedChild.reset();
}

Core::PieceId PieceView::BoosterTargetId() const
{
    return Rules() && Rules()->BoosterTargetId != Core::PieceId::None ? Rules()->BoosterTargetId : TargetId();
}

void PieceView::SetVelocity(float velocity)
{
    _velocity = std::min(velocity, _maxVelocity);
    _lastMoveTime = Owner().Loop().Time();
}

// ---- looks ----

void PieceView::SetMask(bool on)
{
    for (auto& renderer : _renderers)
        if (renderer) renderer->Masks = on ? MaskMode::Outside : MaskMode::Ignored;
}

void PieceView::SetActiveAnimRenderers(bool on)
{
    if (!on && Owner().Loop().Time() - _spawnTime < 0.1) return;
    for (auto& [figure, speed] : _figures)
        if (figure) figure->SetSpeed(on ? speed : 0);
}

Task<> PieceView::ShowReplacement()
{
    _replacement->SetActive(true);
    co_await Frames(3);
    if (_replacement) _replacement->SetActive(false);
}

void PieceView::SetSortOrder(int order)
{
    for (auto& renderer : _renderers)
        if (renderer) renderer->Order = order;
}

void PieceView::SetLayerAndOrder(const std::string& layer, int order)
{
    _reservedLayers.clear();
    for (auto& renderer : _renderers)
    {
        if (!renderer) continue;
        _reservedLayers.emplace_back(renderer->Layer, renderer->Order);
        renderer->Layer = layer;
        renderer->Order += order;  // the piece's parts lie over each other as before
    }
}

void PieceView::RevertLayerAndOrder()
{
    auto before = _reservedLayers.begin();
    for (auto& renderer : _renderers)
    {
        if (!renderer) continue;
        if (before == _reservedLayers.end()) return;
        std::tie(renderer->Layer, renderer->Order) = *before++;
    }
}

SceneObject& PieceView::GetVisualParent()
{
    if (!_visualParent)
    {
        SceneObject* moved = Owner().Child("AnimationParent/Move_Parent");
        _visualParent = moved ? moved : Owner().Children().empty() ? &Owner() : Owner().Children().front();
    }
    return *_visualParent;
}

// ---- comparing with the board model ----

bool PieceView::IsCorrespondingTo(const Core::PieceData& piece, std::string& reason) const
{
    using enum Core::PieceId;
    if (piece.Id == BlockTop || piece.Id == BlockMid || piece.Id == BlockBot) return true;
    if (_health && !_health->CorrespondsTo(piece) && piece.Id != fakeChildNoDamage)
    {
        reason = Format("Health is not match pieceView view:{0}-health:{1}  data:{2}-health:{3}", ToString(),
            _health->CurrentHealth, piece.ToString(), piece.HasHealth ? std::to_string(piece.Health) : std::string());
        return false;
    }
    auto differs = [&](const char* what) {
        reason = Format(std::string(what) + " is not match pieceView view:{0} data:{1}", ToString(), piece.ToString());
        return false;
    };
    if (UniqueId != piece.UniqueId) return differs("UniqueId");
    if (Id() != piece.Id) return differs("_id");
    if (Type() != piece.Type) return differs("_type");
    if (Layer() != piece.Layer) return differs("_layer");
    if (Size() != piece.Template->Size) return differs("_size");
    if (_coord != piece.Coord) return differs("_coord");
    return true;
}

void PieceView::SetHealthFrom(const Core::PieceData& piece)
{
    if (_health) _health->SetDataFrom(piece);
}

void PieceView::SetDataFrom(const Core::PieceData& piece)
{
    SetHealthFrom(piece);
    if (_stateChanger && piece.StateChangable()) _stateChanger->ChangeState(piece.CurrentState);
    if (_animationController) _animationController->Play(PieceAnimation::Idle).Forget();
}

std::string PieceView::ToString() const
{
    return "[" + NameOf(Id()) + ", " + _coord.ToString() + ", " + UniqueId.ToString() + "]";
}

void PieceView::Fields(FieldList& f)
{
    f.FIELDS(_startingVelocity, _maxVelocity, _ignorePool, _replacement, _flightStart);
    f("PieceIcon", _pieceIcon)("AnimationController", _animationController)("StateChanger", _stateChanger);
}
