#include "Gameplay/Pieces/ItemsCollection.h"
#include "Engine/Data/Assets.h"

bool ItemsCollection::Contains(Core::PieceId id) const
{
    return id != Core::PieceId::None && _assets.Has("pieces/" + NameOf(id));
}
ItemsCollection::Found ItemsCollection::FindVaried(const std::string& folder, const std::string& name) const
{
    if (Found other = _variant.empty() ? nullptr : _assets.Find<Template>(_variant + "/" + name)) return other;
    return _assets.Find<Template>(folder + "/" + name);
}
ItemsCollection::Found ItemsCollection::GetPiece(Core::PieceId id) const { return FindVaried("pieces", NameOf(id)); }
ItemsCollection::Found ItemsCollection::GetEffect(EffectType type) const { return FindVaried("effects", NameOf(type)); }
ItemsCollection::Found ItemsCollection::GetBorder(BorderType type) const
{
    return _assets.Find<Template>("board/borders/" + NameOf(type));
}
ItemsCollection::Found ItemsCollection::GetBackground(bool second) const
{
    return _assets.Find<Template>(second ? "board/cell2" : "board/cell1");
}
ItemsCollection::Found ItemsCollection::GetMask() const { return _assets.Find<Template>("board/mask"); }

namespace
{
struct GoalFlights
{
    std::map<Core::PieceId, bool> AnimateMoveDictionary;
    void Fields(auto& f) { f("AnimateMoveDictionary", AnimateMoveDictionary); }
};
}  // namespace

bool ItemsCollection::AnimatesMove(Core::PieceId goal) const
{
    const auto flights = _assets.Load<GoalFlights>("board/goal-flights");
    const auto found = flights->AnimateMoveDictionary.find(goal);
    return found != flights->AnimateMoveDictionary.end() && found->second;
}
