#pragma once
#include "Engine/Scene/Pool.h"
#include "Gameplay/Pieces/IPieceFactory.h"
#include "Gameplay/Pieces/ItemsCollection.h"
#include <map>

// One pool for each kind of piece, made when it is first asked for.
class CustomPieceFactory : public Object, public IPieceFactory
{
public:
    CustomPieceFactory(
        Scope& level, const ::ItemsCollection& items, const Core::ItemsDataCollection& kinds, SceneObject& board);
    PieceView& Create(Core::PieceId id, Core::PieceInstanceId uniqueId) override;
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
