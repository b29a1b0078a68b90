#include "Gameplay/Pieces/CustomPieceFactory.h"
#include "Engine/Base/Log.h"
#include "Gameplay/Pieces/PieceKind.h"

CustomPieceFactory::CustomPieceFactory(
    Scope& level, const ItemsCollection& items, const Core::ItemsDataCollection& kinds, SceneObject& board)
    : _level(level), _items(items), _kinds(kinds)
{
    auto& tree = level.Get<SceneTree>();
    for (auto [type, name] : {std::pair(Core::PieceType::Normal, "Normal-Piece-Parent"),
             std::pair(Core::PieceType::Booster, "Booster-Piece-Parent"),
             std::pair(Core::PieceType::Target, "Target-Piece-Parent")})
        _parents[type] = tree.Make(level, board, name);
}

PieceView& CustomPieceFactory::Create(Core::PieceId id, Core::PieceInstanceId uniqueId)
{
    if (id == Core::PieceId::None) throw std::invalid_argument("id is None");
    return CreatePool(id).Views.Take(id, uniqueId);
}

bool CustomPieceFactory::Prepare(Core::PieceId id)
{
    if (!_kinds.Contains(id) || !_items.Contains(id)) return false;
    auto& views = CreatePool(id).Views;
    if (views.Idle() > 0) return false;
    views.Fill(1);
    return true;
}

CustomPieceFactory::KindPool& CustomPieceFactory::CreatePool(Core::PieceId id)
{
    if (auto found = _pools.find(id); found != _pools.end()) return *found->second;
    auto looks = _items.GetPiece(id);
    const Core::PieceTemplate* rules = _kinds.GetPieceData(id);
    if (!looks || !rules)
        throw std::runtime_error(Format("ItemsProxy returned null PieceView for {0}: there is no {1}", NameOf(id),
            looks ? "rule in board/pieces.json" : "asset pieces/" + NameOf(id) + ".json"));
    OwnedScope kind = Scope::Open(_level);
    kind->Add<PieceKind>(PieceKind{rules});
    KindPool& made =
        *_pools.emplace(id, std::make_unique<KindPool>(std::move(kind), looks, *_parents[rules->Type])).first->second;

    // The pieces that this one leaves behind are needed the moment it is destroyed.
    const auto& left = rules->InstantiateOnDestroy;
    if (!left || left->ExistenceType != Core::PieceExistenceType::Real || !left->InitOnBound) return made;
    if (left->PieceIdBound == Core::PieceId::None) Log::Error("Sombody asked for None Piece");
    else CreatePool(left->PieceIdBound).Views.Fill(1);
    return made;
}
