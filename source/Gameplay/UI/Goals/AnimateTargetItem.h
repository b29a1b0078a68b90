#pragma once
#include "Common/Dialogs/Spawnable.h"
#include "Engine/Interface/Image.h"
#include "Gameplay/Pieces/PooledObject.h"

enum class TargetState : uint8_t { PlayTime, EndLevel };  // EndLevel: it counts the coins of a won level

// The picture of a piece on its way from the board to its counter. Places are pixels of the screen.
class AnimateTargetItem : public MonoSpawnable<AnimateTargetItem>
{
public:
    void InitItem(Vector3 startPos, Vector3 endPos, PictureRef icon, TargetState state);
    Task<> Play();  // ends when it has arrived, or was called back
    void SetAnimCurve(const AnimateTargetItem& animItem, bool horizontal);  // the other's way; horizontal: lower

    void OnPoolSpawned();
    void OnPoolDespawned() override { _asMade.Reset(); }
    void Created() override { _asMade.Init(Owner()); }
    void Fields(FieldList& f) override;

private:
    Task<> ReturnLater();

    Ref<Timeline> _sequencer, _endSequencer;
    Ref<Timeline> _animator;                     // spins the coins of a won level; may be none
    Ref<SceneObject> _root;                      // placed at the start; what moves is below it
    Ref<SceneObject> _targetTrans;               // placed at the end
    std::vector<Ref<SceneObject>> _downTargets;  // the way leads past these
    Ref<Image> _imgTargetImage;
    float _disposeTime = 2;  // game seconds after which it goes back in any case
    TargetState _state{};
    PooledObject _asMade;
};

// One pool for each template.
class AnimateTargetFactory : public Object
{
public:
    explicit AnimateTargetFactory(Scope& scene) : _scene(scene) {}
    AnimateTargetItem& Create(const AssetRef<Template>& from);
    void Prepare(const AssetRef<Template>& from) { PoolOf(from).Fill(15); }
    void SetParent(SceneObject& parent) { _itemParent = parent; }  // in front of the counters

private:
    Pool<AnimateTargetItem>& PoolOf(const AssetRef<Template>& from);

    Scope& _scene;
    Ref<SceneObject> _itemParent;
    std::map<const Template*, Pool<AnimateTargetItem>*> _pools;
};

// Stands on the object below which pieces fly.
class AnimateTargetParent : public Component
{
public:
    void Created() override { _factory->SetParent(Owner()); }

private:
    Service<AnimateTargetFactory> _factory;
};
