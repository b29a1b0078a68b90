#pragma once
#include "Board/Level/LevelData.h"
#include "Engine/Data/Fields.h"

// Boards are drawn in level files: one word a cell, one sign for each thing in it. See assets/levels/README.md.

template <> struct FieldRules<Core::LevelGrid>
{
    static void Read(Core::LevelGrid& to, const Json& json, Reading& reading, FieldRule rule);
    static void Write(const Core::LevelGrid&, JsonWriter& writer, FieldRule) { writer.Null(); }  // authored only
    static void Copy(Core::LevelGrid& to, const Core::LevelGrid& from, const Copying&) { to = from; }
};

template <> struct FieldRules<Core::TutorialCells>
{
    static void Read(Core::TutorialCells& to, const Json& json, Reading& reading, FieldRule rule);
    static void Write(const Core::TutorialCells&, JsonWriter& writer, FieldRule) { writer.Null(); }
    static void Copy(Core::TutorialCells& to, const Core::TutorialCells& from, const Copying&) { to = from; }
};
