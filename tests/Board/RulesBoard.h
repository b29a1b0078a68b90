#pragma once
#include "Board/Changes/ChangeTreeUtils.h"
#include "Board/Level/LevelModel.h"
#include "Board/Rules/GridOrganizer.h"
#include "Engine/Data/Fields.h"
#include <gtest/gtest.h>

namespace Core
{
// A board drawn as text, with pieces, recipes and all the rules. Signs: b g r y p the colours,
// o h i q d the boosters, x X boxes, . a random piece, _ an empty cell, - none, v a dropper; Signs adds others.
class RulesBoard
{
public:
    struct Setup
    {
        std::string Signs = "";   // {"Top": {"c": "Chain1"}}
        std::string Pieces = "";  // "Box01": {...}, over those below
        std::string Level = "";   // further members of the level, which has moves and a goal that stays open
        std::string Shapes = "";  // instead of the usual recipes
        int Seed = 100;
    };

    RulesBoard(std::vector<std::string> rows, const Setup& setup) : Level(2, 2)
    {
        Json items, pieces = Json::Parse("{" + setup.Pieces + "}"), usualSigns = Json::Parse(UsualSigns);
        items["Templates"] = Json::Parse(UsualPieces);
        for (const Json::Member& piece : pieces.Members()) items["Templates"][piece.Name] = piece.Value;
        Read(Items, items);
        Read(Recipes, Json::Parse(setup.Shapes.empty() ? UsualRecipes : setup.Shapes));

        Json level = Json::Parse("{" + setup.Level + "}"), usualLevel = Json::Parse(UsualLevel);
        for (const Json::Member& member : usualLevel.Members())
            if (!level.Find(member.Name)) level[member.Name] = member.Value;
        Json signs = Json::Parse(setup.Signs.empty() ? "{}" : setup.Signs);
        for (const Json::Member& sign : usualSigns.Members()) signs["Middle"][sign.Name] = sign.Value;
        level["Board"]["Signs"] = signs;
        for (const std::string& row : rows) level["Board"]["Rows"].Add(row);
        Read(Level, level);
        Level.Loaded();

        LogicSeed = setup.Seed;
        Parts = std::make_unique<Services>(*this);
        Build();
    }
    explicit RulesBoard(std::vector<std::string> rows) : RulesBoard(std::move(rows), Setup()) {}

    void Build()
    {
        GridOrganizer::GenerateGrid(Level, Grid(), Analyzer());
        Grid().EndRequest();
        Grid().BeginRequest();
        Locked().Clear();
    }

    GridData& Grid() { return Parts->Model.Grid; }
    GridAnalyzer& Analyzer() { return Parts->Model.Analyzer; }
    GridMovement& Movement() { return Parts->Model.Movement; }
    PieceDestroyer& Destroyer() { return Parts->Model.Destroyer; }
    BoosterLauncher& Launcher() { return Parts->Model.Launcher; }
    IGridLogic& Rules() { return *Parts->Model.Rules; }
    GoalTracker& Goals() { return Parts->Model.Goals; }
    LockedPiecesLogic& Locked() { return Parts->Model.LogicLocks; }
    GridController& Controller() { return Parts->Model.Controller; }
    LockedPiecesInput& LockedInput() { return Parts->Model.InputLocks; }
    LogicRandom& Random() { return Parts->Model.Random; }
    PieceData& At(int x, int y) { return *Grid().GetCell(x, y)->Middle(); }

    // The middle pieces as they were drawn: row by row, a word a piece.
    std::vector<std::string> Picture()
    {
        std::vector<std::string> rows;
        for (int y = 0; y < Grid().Height; ++y)
        {
            std::string& row = rows.emplace_back();
            for (int x = 0; x < Grid().Width; ++x) row += (x ? " " : "") + SignAt(*Grid().GetCell(x, y));
        }
        return rows;
    }

    LevelData Level;
    ItemsDataCollection Items;
    ItemsData Recipes;
    int LogicSeed = 0;

private:
    static constexpr const char* UsualLevel = R"({"MoveCount": 20, "Goals": [{"Id": "Coin", "Count": 99}]})";
    static constexpr const char* UsualSigns =
        R"({"b": "Blue", "g": "Green", "r": "Red", "y": "Yellow", "p": "Purple", "o": "Bomb",
        "h": "RocketHorizontal", "i": "RocketVertical", "q": "Propeller", "d": "Disco", "x": "Box01", "X": "Box02"})";
    static constexpr const char* UsualPieces = R"({
        "Blue": {"Type": "Normal", "Layer": "Middleground", "IsMovable": true, "MoverData": {},
            "HealthData": {"Health": 1}, "DamageData": {"DamageType": ["Booster"]}},
        "Green Red Yellow": {"base": "Blue"}, "Purple": {"base": "Blue"},
        "Bomb": {"base": "Blue", "Type": "Booster", "BoosterData": {"DamageType": ["Radial"], "Power": 1}},
        "RocketHorizontal": {"base": "Bomb", "BoosterData": {"DamageType": ["Horizontal"], "Power": 8}},
        "RocketVertical": {"base": "Bomb", "BoosterData": {"DamageType": ["Vertical"], "Power": 10}},
        "Propeller": {"base": "Bomb", "BoosterData": {"DamageType": ["Plus", "TargetOrRandom"]}},
        "Disco": {"base": "Bomb", "BoosterData": {"DamageType": ["Disco"]}},
        "Box01": {"Type": "Target", "Layer": "Middleground", "IsBlocker": true,
            "HealthData": {"Health": 1}, "DamageData": {"DamageType": ["NearMatch", "Booster"]}},
        "Box02": {"base": "Box01", "HealthData": {"Health": 5}},
        "Grass01": {"Type": "Target", "Layer": "Background", "HealthData": {"Health": 1}, "DamageData": {"DamageType": ["Match", "Booster"]}},
        "Chain1": {"Type": "Target", "Layer": "Forground", "IsBlocker": true, "IsMiddleBlocker": true,
            "HealthData": {"Health": 1}, "DamageData": {"DamageType": ["NearMatch", "Booster"]}},
        "FakeChild DroppingCell": {"Type": "Target", "Layer": "Middleground"}
    })";
    static constexpr const char* UsualRecipes = R"({"ShapeRecipes": [
            {"Type": "FiveinRow", "Rotation": "Ninety", "Cells": ["@####"]},
            {"Type": "FiveinRow", "Rotation": "Ninety", "Cells": ["#@###"]},
            {"Type": "FiveinRow", "Cells": ["##@##"]},
            {"Type": "TShape", "Rotation": "Ninety", "Cells": ["#@#", ".#.", ".#."]},
            {"Type": "FourinhorizontalRow", "Rotation": "EighteenHundred", "Cells": ["@###"]},
            {"Type": "FourinhorizontalRow", "Rotation": "EighteenHundred", "Cells": ["#@##"]},
            {"Type": "Square", "Rotation": "Ninety", "Cells": ["@#", "##"]},
            {"Type": "Three", "Rotation": "Ninety", "Cells": ["@##"]},
            {"Type": "Three", "Cells": ["#@#"]},
            {"Type": "Three", "Cells": ["#", "@", "#"]}],
        "BoosterShapePrefabs": {"FiveinRow": "Disco", "TShape": "Bomb", "FourinhorizontalRow": "RocketVertical", "Square": "Propeller"}})";

    template <class T> static void Read(T& to, const Json& json)
    {
        Reading reading("test", true);
        FieldRules<T>::Read(to, json, reading, {});
    }

    static std::string SignAt(const Cell& cell)
    {
        if (cell.IsNull()) return cell.IsDropper ? "v" : "-";
        if (!cell.Middle()) return "_";
        std::string name = NameOf(cell.Middle()->Id);
        Json signs = Json::Parse(UsualSigns);
        for (const Json::Member& sign : signs.Members())
            if (sign.Value.AsText() == name) return sign.Name;
        return name;
    }

    struct All : ItemsCollection
    {
        explicit All(const ItemsDataCollection& items) : Items(items) {}
        bool Contains(PieceId id) const override { return Items.Contains(id); }
        const ItemsDataCollection& Items;
    };

    struct Services
    {
        explicit Services(RulesBoard& b)
            : Shown(b.Items),
              Model(b.Level, {b.Items, b.Recipes, Shown, Priorities}, b.LogicSeed, Seeded, Numbers, Record)
        {}
        Topic<OnRandomSeedUpdated> Seeded;
        All Shown;
        InstanceNumbers Numbers;
        IdPrioritizingData Priorities;
        IProgressionData Record;
        LevelModel Model;
    };
    std::unique_ptr<Services> Parts;
};
}  // namespace Core
