/*
 * Holds the lookups of piece templates and shape recipes, and reads both from JSON. Templates are
 * first listed by kind, then completed with what they inherit, read into a PieceTemplate, checked
 * and stored under the number of their PieceId. Recipes are drawn as text, turned into offsets
 * from an anchor and added together with their rotations. Faults go to Reading, whose steps tell
 * which entry was at hand.
 */
#include "Board/Pieces/Catalogues.h"
#include "Board/Rules/Nesting.h"
#include "Engine/Base/Log.h"
#include "Engine/Data/Fields.h"
#include <algorithm>
#include <sstream>

namespace Core
{
const PieceTemplate* ItemsDataCollection::GetPieceData(PieceId id) const
{
    // These two give null silently, while any other kind without a template is logged as well, so
    // callers have to expect null.
    if (id == PieceId::None || id == PieceId::Empty) return nullptr;
    const PieceTemplate* found = size_t(id) < _pieces.size() ? _pieces[size_t(id)].get() : nullptr;
    if (!found) Log::Error(NameOf(id) + " is not in items data collection");
    return found;
}

const PieceTemplate* ItemsDataCollection::GetPieceData(GridCellType cellType) const
{
    if (cellType == GridCellType::Normal) return nullptr;
    PieceId id = ToPieceId(cellType);
    // A cell type of None passes on as PieceId::None and ends in a silent null; only other types
    // without a kind are reported.
    if (id == PieceId::None && cellType != GridCellType::None)
        Log::Error("Cant Convert " + NameOf(cellType) + " to PieceId");
    return GetPieceData(id);
}

const std::vector<PieceId>* ItemsDataCollection::SpawnableByOthers(PieceId target) const
{
    auto others = _spawnableByOthers.find(target);
    return others == _spawnableByOthers.end() ? nullptr : &others->second;
}

// The order of the arguments matters: id is looked for in the list that belongs to target, not the
// other way round.
bool ItemsDataCollection::IsSamePieceId(PieceId id, PieceId target) const
{
    if (id == target) return true;
    const std::vector<PieceId>* others = SpawnableByOthers(target);
    return others && std::ranges::find(*others, id) != others->end();
}

static ShapeRecipe Turned(ShapeRecipe recipe, Vector2Int (*turn)(Vector2Int))
{
    for (Vector2Int& cell : recipe.Coordinates) cell = turn(cell);
    return recipe;
}

// Y grows downwards, so this turns clockwise: (1, 0), right of the anchor, becomes (0, 1), below
// it.
ShapeRecipe ShapeRecipe::Rotate90() const
{
    return Turned(*this, [](Vector2Int c) { return Vector2Int{-c.Y, c.X}; });
}
ShapeRecipe ShapeRecipe::Rotate180() const
{
    return Turned(*this, [](Vector2Int c) { return Vector2Int{-c.X, -c.Y}; });
}
// The same cell (1, 0) becomes (0, -1), above the anchor.
ShapeRecipe ShapeRecipe::Rotate270() const
{
    return Turned(*this, [](Vector2Int c) { return Vector2Int{c.Y, -c.X}; });
}

std::string ShapeRecipe::ToString() const
{
    std::string cells;
    for (Vector2Int cell : Coordinates) cells += (cells.empty() ? "" : ", ") + cell.ToString();
    return "type: " + NameOf(Type) + ", coordinates: [" + cells + "]";
}

// The unturned recipe goes in first, and as the detector takes the first fit, it has precedence
// over its rotations. The half turn comes before the quarter turns so that EighteenHundred can
// stop at two entries; the remaining rotations give four.
void ShapeRecipes::Add(const ShapeRecipe& recipe, RotationType rotation)
{
    push_back(recipe);
    if (rotation == RotationType::None) return;
    push_back(recipe.Rotate180());
    if (rotation == RotationType::EighteenHundred) return;
    push_back(recipe.Rotate90());
    push_back(recipe.Rotate270());
}
}  // namespace Core

using namespace Core;

namespace
{
// What a template leaves out, it takes from its base.
void LayOver(Json& base, const Json& over)
{
    for (const Json::Member& member : over.Members())
    {
        Json& below = base[member.Name];
        // Only objects are merged. A base with Health {A: 1, B: 2} under Health {B: 3} gives {A:
        // 1, B: 3}, whereas a list replaces the whole list below it.
        if (below.IsObject() && member.Value.IsObject()) LayOver(below, member.Value);
        else below = member.Value;
    }
}

// Works in two passes, so that a template can build on one that stands further down in the file.
// It keeps pointers into the JSON, which has to outlive it.
class TemplateReader
{
public:
    TemplateReader(const Json& file, Reading& reading) : _reading(reading)
    {
        for (const Json::Member& entry : file.Members())
        {
            // One entry may name several kinds with spaces between them; they all share its text.
            std::istringstream names(entry.Name);
            for (std::string name; names >> name;)
            {
                Reading::Step in(reading, entry.Name);
                PieceId id = NeedKind(name);
                if (!_authored.emplace(id, &entry.Value).second) reading.Fail(name + " is described twice");
            }
        }
    }

    void ReadAll(PieceTemplates& to)
    {
        for (const auto& [id, text] : _authored) Read(id, to);
    }

private:
    // Its base comes first, so that a fault is told of the template that has it, not of one that inherits it.
    void Read(PieceId id, PieceTemplates& to)
    {
        // Already read as the base of an earlier one.
        if (to[size_t(id)]) return;
        const std::string name = NameOf(id);
        // Completing comes before reading the base, because its depth check is what catches a
        // chain of bases that leads back to itself. Read has no such limit.
        Json whole;
        {
            Reading::Step in(_reading, name);
            whole = Complete(id);
        }
        if (const Json* base = _authored.at(id)->Find("base")) Read(ToPieceId(base->AsText()), to);
        Reading::Step in(_reading, name);
        auto piece = std::make_unique<PieceTemplate>();
        FieldRules<PieceTemplate>::Read(*piece, whole, _reading, {});
        Check(*piece);
        to[size_t(id)] = std::move(piece);
    }

    PieceId NeedKind(const std::string& name) const
    {
        const PieceId id = ToPieceId(name);
        // None doubles as the sign of an unknown name, so it cannot have a template itself.
        if (id == PieceId::None) _reading.Fail("PieceId.h lists no kind " + name);
        return id;
    }

    // The piece's JSON with its base laid under it and the defaults filled in.
    Json Complete(PieceId id, int depth = 0)
    {
        auto authored = _authored.find(id);
        // The lines below count on Fail not returning, since they use the entry that was looked
        // for.
        if (authored == _authored.end()) _reading.Fail("there is no template of " + NameOf(id));
        if (depth > 20) _reading.Fail("builds on itself");

        Json whole;
        if (const Json* base = authored->second->Find("base")) whole = Complete(NeedKind(base->AsText()), depth + 1);
        LayOver(whole, *authored->second);
        whole.Remove("base");
        // A base goes back without defaults. Otherwise its own name, filled in as BoosterTargetId,
        // would be inherited and keep the piece built on it from getting its own.
        if (depth > 0) return whole;

        std::string name = NameOf(id);
        whole["Id"] = name;
        // The piece's own or inherited value comes first, then _customTargetId, then its name.
        if (!whole.Find("BoosterTargetId"))
        {
            const Json* target = whole.Find("_customTargetId");
            whole["BoosterTargetId"] = target ? target->AsText() : name;
        }
        if (whole.Find("BoosterData")) CompleteBooster(whole["BoosterData"], name);
        return whole;
    }

    // Child boosters are named by their kinds.
    void CompleteBooster(Json& booster, const std::string& name)
    {
        booster["Id"] = name;
        if (!booster.Find("Children")) return;
        Nesting carried(_carried);
        // The depth in Complete starts at 0 again for each child, so it cannot notice a booster
        // that carries itself. This count runs across those calls.
        if (_carried > 20) _reading.Fail("carries itself as a child");
        // A child given as a name is replaced by the finished BoosterData of that kind, its own
        // children included; one written out in place stays as it is.
        for (Json& child : booster["Children"].Items())
            if (child.IsText()) child = Complete(NeedKind(child.AsText()))["BoosterData"];
    }

    // What the rules take for granted.
    void Check(const PieceTemplate& piece) const
    {
        if (piece.Layer == PieceLayer{}) _reading.Fail("a piece needs a Layer");
        if (piece.Size.X < 1 || piece.Size.Y < 1) _reading.Fail("a piece covers at least one cell");
        if (piece.IsMovable && !piece.Mover) _reading.Fail("a movable piece needs MoverData");
        if (piece.Type == PieceType::Booster && !piece.Booster) _reading.Fail("a booster needs BoosterData");
        if (piece.Damage && !piece.Health) _reading.Fail("a piece that can be damaged needs HealthData");
        const auto& rest = piece.InstantiateOnDestroy;
        if (rest && rest->ExistenceType == PieceExistenceType::Real && rest->LayerBound == PieceLayer{})
            _reading.Fail("InstantiateOnDestroy needs the LayerBound where it leaves a piece");
        if (rest && rest->InitAsSpawnable && !rest->InitOnRandomPos)
            _reading.Fail("InitAsSpawnable needs InitOnRandomPos");
        if (const auto& states = piece.StateChanger)
        {
            if (!piece.Damage || states->StateCount < 1)
                _reading.Fail("a piece with states needs DamageData and a StateCount");
            // Only the Damage type is held to this: with 3 states, 2 damagers fail, while 4 pass.
            if (states->Type == PieceStateChangerType::Damage && int(states->Damagers.size()) < states->StateCount)
                _reading.Fail("each state needs a damager");
        }
    }

    Reading& _reading;
    std::map<PieceId, const Json*> _authored;
    int _carried = 0;  // boosters within boosters
};
}  // namespace

// The whole object goes to one reader, because a template cannot be completed without the others
// that it builds on.
template <> struct FieldRules<PieceTemplates>
{
    static void Read(PieceTemplates& to, const Json& json, Reading& reading, FieldRule)
    {
        TemplateReader(json, reading).ReadAll(to);
    }
    static void Write(const PieceTemplates&, JsonWriter& writer, FieldRule) { writer.Null(); }  // authored only
    static void Copy(PieceTemplates&, const PieceTemplates&, const Copying&)
    {
        throw std::logic_error("templates are shared");
    }
};

// A shape is drawn as rows of signs: @ the anchor, # the other cells in reading order.
template <> struct FieldRules<ShapeRecipes>
{
    static void Read(ShapeRecipes& to, const Json& json, Reading& reading, FieldRule)
    {
        for (size_t i = 0; i < json.Items().size(); ++i)
        {
            Reading::Step in(reading, i);
            DrawnShape drawn;
            FieldRules<DrawnShape>::Read(drawn, json.Items()[i], reading, {});
            // A shape is drawn once in the file; Add puts in its turned copies.
            to.Add(RecipeOf(drawn, reading), drawn.Rotation);
        }
    }
    static void Write(const ShapeRecipes&, JsonWriter& writer, FieldRule) { writer.Null(); }
    static void Copy(ShapeRecipes& to, const ShapeRecipes& from, const Copying&) { to = from; }

private:
    struct DrawnShape
    {
        Shapes Type{};
        RotationType Rotation{};
        std::vector<std::string> Cells;
        void Fields(auto& f) { f("Type", Type)("Rotation", Rotation)("Cells", Cells); }
    };

    // Signs other than # and @ count as empty. The rows "#@" and ".#" have their anchor at (1, 0),
    // which gives the offsets (-1, 0) and (0, 1). The anchor is not among the coordinates.
    static ShapeRecipe RecipeOf(const DrawnShape& drawn, Reading& reading)
    {
        ShapeRecipe recipe{drawn.Type, {}};
        std::optional<Vector2Int> anchor;
        for (size_t y = 0; y < drawn.Cells.size(); ++y)
            for (size_t x = 0; x < drawn.Cells[y].size(); ++x)
            {
                Vector2Int cell{int(x), int(y)};
                if (drawn.Cells[y][x] == '#') recipe.Coordinates.push_back(cell);
                if (drawn.Cells[y][x] == '@') anchor = cell;
            }
        if (!anchor) reading.Fail("the anchor @ is missing");
        // Done only after all rows are read, as cells may come before the anchor.
        for (Vector2Int& cell : recipe.Coordinates) cell = cell - *anchor;
        return recipe;
    }
};

void ItemsDataCollection::Fields(FieldList& f) { f("Templates", _pieces)("SpawnableByOthers", _spawnableByOthers); }

void ItemsData::Fields(FieldList& f)
{
    f("ShapeRecipes", ShapeRecipes)("BoosterShapePrefabs", BoosterShapePrefabs);
    f("CombinationRecipes", CombinationRecipes);
    f("BoosterCreationValue", BoosterCreationValue)("BoosterCombinationValue", BoosterCombinationValue);
}
