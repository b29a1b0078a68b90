#include "Engine/Base/EnumNames.h"
#include "Engine/Motion/Fields.h"

template <class E> static const NameTable& Declared()
{
    static const NameTable names = []
    {
        std::vector<NameTable::Entry> entries;
        for (size_t i = 0; i < EnumNames<E>.size(); ++i)
            if (!EnumNames<E>[i].empty()) entries.emplace_back(EnumNames<E>[i], i);
        return NameTable(std::move(entries));
    }();
    return names;
}

const NameTable& NamesOf(EaseName) { return Declared<EaseName>(); }
const NameTable& NamesOf(LoopKind) { return Declared<LoopKind>(); }
const NameTable& NamesOf(Axes) { return Declared<Axes>(); }
const NameTable& NamesOf(Property) { return Declared<Property>(); }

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
