#include "Engine/Motion/Fields.h"
#include "Engine/Data/EnumTable.h"

const NameTable& NamesOf(EaseName) { return EnumTable<EaseName>(); }
const NameTable& NamesOf(LoopKind) { return EnumTable<LoopKind>(); }
const NameTable& NamesOf(Axes) { return EnumTable<Axes>(); }
const NameTable& NamesOf(Property) { return EnumTable<Property>(); }

void FieldRules<Ease>::Read(Ease& to, const Json& json, Reading& reading, FieldRule rule)
{
    if (json.IsList())
    {
        std::vector<CurveKey> keys;
        FieldRules<std::vector<CurveKey>>::Read(keys, json, reading, rule);
        if (keys.empty()) reading.Fail("a curve needs a key");
        to = Ease(std::move(keys));
        return;
    }
    EaseName name{};
    FieldRules<EaseName>::Read(name, json, reading, rule);
    to = name;
}

void FieldRules<Ease>::Write(const Ease& value, JsonWriter& writer, FieldRule rule)
{
    if (value.Keys()) FieldRules<std::vector<CurveKey>>::Write(*value.Keys(), writer, rule);
    else FieldRules<EaseName>::Write(value.Name(), writer, rule | ByName);
}
