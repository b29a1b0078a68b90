#include "Gameplay/UI/Goals/AnimateTargetItem.h"
#include "Gameplay/UI/WorldPool.h"

void AnimateTargetItem::InitItem(Vector3 startPos, Vector3 endPos, PictureRef icon, TargetState state)
{
    _state = state;
    if (_animator && state == TargetState::EndLevel && icon && icon->Address.ends_with("/coin")) _animator->Play();
    _imgTargetImage->Shown = std::move(icon);
    _root->SetPosition(startPos);
    _targetTrans->SetPosition(endPos);
}

Task<> AnimateTargetItem::Play()
{
    Ref<Timeline> sequence = _state == TargetState::EndLevel && _endSequencer ? _endSequencer : _sequencer;
    if (sequence) co_await sequence->Play().Done();
}

void AnimateTargetItem::SetAnimCurve(const AnimateTargetItem& animItem, bool horizontal)
{
    for (size_t i = 0; i < std::min(_downTargets.size(), animItem._downTargets.size()); ++i)
        _downTargets[i]->SetPosition(animItem._downTargets[i]->Position());
    if (!horizontal || _downTargets.size() < 2 || &animItem == this) return;
    Vector3 place = _downTargets.front()->Position();
    place.Y -= std::abs(_imgTargetImage->Owner().Position().X - place.X) * 0.5f;
    _downTargets.front()->SetPosition(place);
}

void AnimateTargetItem::OnPoolSpawned() { ReturnLater().Forget(); }

Task<> AnimateTargetItem::ReturnLater()
{
    co_await Delay(_disposeTime, Owner().Use());
    Dispose();
}

void AnimateTargetItem::Fields(FieldList& f)
{
    f.FIELDS(_sequencer, _endSequencer, _root, _targetTrans, _imgTargetImage, _disposeTime, _animator);
    f("DownTargets", _downTargets);
}

// ---- pools ----

AnimateTargetItem& AnimateTargetFactory::Create(const AssetRef<Template>& from) { return PoolOf(from).Take(); }

Pool<AnimateTargetItem>& AnimateTargetFactory::PoolOf(const AssetRef<Template>& from)
{
    if (!from) throw std::invalid_argument("a flight needs a template");
    Pool<AnimateTargetItem>*& pool = _pools[from.get()];
    if (pool) return *pool;
    pool = &_scene.Add<Pool<AnimateTargetItem>>(from, _scene, *_itemParent, PoolOrder::NewestFirst);
    EmptyAfterLevels(*pool, _scene);
    return *pool;
}
