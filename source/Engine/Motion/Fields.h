#pragma once
#include "Engine/Data/Fields.h"
#include "Engine/Motion/Tween.h"

// How eases and the options of motions are authored.
const NameTable& NamesOf(EaseName);
const NameTable& NamesOf(LoopKind);
const NameTable& NamesOf(Axes);
const NameTable& NamesOf(Property);

template <> struct FieldRules<Ease>  // "OutBack", or the keys of a curve
{
    static void Read(Ease& to, const Json& json, Reading& reading, FieldRule rule);
    static void Write(const Ease& value, JsonWriter& writer, FieldRule rule);
    static void Copy(Ease& to, const Ease& from, const Copying&) { to = from; }
};
