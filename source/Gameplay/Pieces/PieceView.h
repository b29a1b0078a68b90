#pragma once
#include "Board/Level/LevelTopics.h"
#include "Engine/Draw/Pictures/Picture.h"
#include "Engine/Draw/Renderer.h"
#include "Engine/Services/Topic.h"
#include "Gameplay/Pieces/PieceEvents.h"
#include "Gameplay/Pieces/PieceKind.h"
#include "Gameplay/Pieces/PooledObject.h"

class CustomEffectFactory;
class IIngameSoundManager;
class PieceAnimationController;
class PieceHealth;
class PieceStateChanger;

// One piece on the screen: pooled, and taken over by the next piece of its kind.
class PieceView : public Component
{
public:
    static constexpr Vector2Int NoCell{-1, -1};

    // The piece's kind. A bare child of a large piece has none.
    Core::PieceId Id() const { return Rules() ? Rules()->Id : Core::PieceId::None; }
    // The goal it counts for, and the one when a booster hits it.
    Core::PieceId TargetId() const { return Rules() ? Rules()->TargetId() : Core::PieceId::None; }
    Core::PieceId BoosterTargetId() const;
    Core::PieceType Type() const { return Rules() ? Rules()->Type : Core::PieceType::Normal; }
    Core::PieceLayer Layer() const { return Rules() ? Rules()->Layer : Core::PieceLayer::Middleground; }
    Vector2Int Size() const { return Rules() ? Rules()->Size : Vector2Int{1, 1}; }
    bool IsMiddleBlocker() const { return Rules() && Rules()->IsMiddleBlocker; }
    bool ShowChildren() const { return Rules() && Rules()->ShowChildren; }
    bool AutoGenerateChild() const { return Rules() && Rules()->AutoGenerateChild; }
    const Core::PieceTemplate* Rules() const { return _kind ? _kind->Rules : nullptr; }

    // The piece it shows now.
    Core::PieceInstanceId UniqueId = Core::PieceInstanceId::None;  // None while it is pooled
    Vector2Int Coord() const { return _coord; }
    void SetCoord(Vector2Int coord) { PrevCoord = std::exchange(_coord, coord); }
    Vector2Int PrevCoord = NoCell;
    Core::PiecePointer Pointer() const { return {UniqueId, _coord}; }
    Ref<PieceView> Root;                          // of a part of a large piece
    std::vector<Ref<PieceView>> ChildrenPieces;   // of a large piece: a bare view for each covered cell
    std::vector<Ref<PieceView>> VisualChildrens;  // those of which it is the root
    void AddChild(PieceView& child) { ChildrenPieces.push_back(child); }
    std::optional<Core::PiecePointer> HitedChild;  // through which it was destroyed
    bool IsDestroyed = false;                      // a destroy animation has taken it
    bool IsAnimating = false;
    bool IsFake = false, IsLaunchFake = false;
    bool UserCreated = false;

    // Falling
    float Velocity() const { return _velocity; }  // units a second
    void SetVelocity(float velocity);             // at most its largest; remembers when
    float StartingVelocity() const { return _startingVelocity; }
    double LastMoveTime() const { return _lastMoveTime; }  // game seconds
    bool IsMovingByFill = false;

    // Parts, none when the template has none
    PieceAnimationController* AnimationController() const { return _animationController.Get(); }
    PieceHealth* Health() const { return _health.Get(); }
    PieceStateChanger* StateChanger() const { return _stateChanger.Get(); }
    const PictureRef& PieceIcon() const { return _pieceIcon; }
    bool IgnorePool() const { return _ignorePool; }  // its object is of no use for a second piece
    CustomEffectFactory* EffectFactory() const { return _effectFactory; }
    IIngameSoundManager* SoundManager() const { return _soundManager; }

    // Looks
    void SetMask(bool on);                 // hidden where a mask lies
    void SetActiveAnimRenderers(bool on);  // its figures move, or rest
    void SetSortOrder(int order);
    void SetLayerAndOrder(const std::string& layer, int order);
    void RevertLayerAndOrder();
    SceneObject& GetVisualParent();  // what animations may move inside the view
    Vector3 FlightStart() const { return (_flightStart ? *_flightStart : Owner()).Position(); }  // to its goal

    // Whether it shows this piece; otherwise why not.
    bool IsCorrespondingTo(const Core::PieceData& piece, std::string& reason) const;
    void SetDataFrom(const Core::PieceData& piece);
    void SetHealthFrom(const Core::PieceData& piece);
    std::string ToString() const;

    Topic<PieceSpawned> Spawned;
    Topic<PieceReturned> BackToPool;
    Topic<Core::DoneTargetUpdate> OnDoneTargetUpdate;  // the goal counter of its kind has changed
    double SpawnTime() const { return _spawnTime; }

    void OnPoolSpawned(Core::PieceId id, Core::PieceInstanceId uniqueId);
    void OnPoolDespawned();
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Task<> ShowReplacement();

    Vector2Int _coord = NoCell;
    float _startingVelocity = 4, _maxVelocity = 12, _velocity = 0;
    double _lastMoveTime = 0, _spawnTime = 0;
    bool _ignorePool = false;
    PictureRef _pieceIcon;
    Ref<PieceAnimationController> _animationController;
    Ref<PieceHealth> _health;
    Ref<PieceStateChanger> _stateChanger;
    Ref<SceneObject> _visualParent;
    Ref<SceneObject> _flightStart;  // a piece of several cells stands itself in the first one
    Ref<SceneObject> _replacement;  // shown until its figures have been drawn
    std::vector<Ref<Renderer>> _renderers;
    std::vector<std::pair<Ref<Skeleton>, double>> _figures;  // with their speed
    PooledObject _looks;
    std::vector<std::pair<std::string, int>> _reservedLayers;  // as they were before SetLayerAndOrder
    OptionalService<Topic<Core::DoneTargetUpdate>> _doneTargetUpdate;
    OptionalService<CustomEffectFactory> _effectFactory;
    OptionalService<IIngameSoundManager> _soundManager;
    OptionalService<const PieceKind> _kind;
};
