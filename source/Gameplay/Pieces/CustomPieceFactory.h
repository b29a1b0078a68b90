#pragma once
#include "Engine/Scene/Pool.h"
#include "Gameplay/Pieces/ItemsCollection.h"
#include "Gameplay/Pieces/PieceView.h"
#include <map>

// Hands out piece views, already told which piece they show. They go back by Owner().Dispose().
// There is one pool for each kind of piece, made when it is first asked for.
class CustomPieceFactory : public Object
{
public:
    CustomPieceFactory(
        Scope& level, const ::ItemsCollection& items, const Core::ItemsDataCollection& kinds, SceneObject& board);
    virtual PieceView& Create(Core::PieceId id, Core::PieceInstanceId uniqueId);
    bool Prepare(Core::PieceId id);  // has one in stock from now on; false when there was nothing to do

private:
    struct KindPool
    {
        KindPool(OwnedScope kind, std::shared_ptr<const Template> looks, SceneObject& container)
            : Kind(std::move(kind)), Views(std::move(looks), *Kind, container, PoolOrder::NewestFirst)
        {}
        OwnedScope Kind;  // offers the kind's rules to its views
        Pool<PieceView> Views;
    };
    KindPool& CreatePool(Core::PieceId id);

    Scope& _level;
    const ::ItemsCollection& _items;
    const Core::ItemsDataCollection& _kinds;
    std::map<Core::PieceType, Ref<SceneObject>> _parents;
    std::map<Core::PieceId, std::unique_ptr<KindPool>> _pools;
};
