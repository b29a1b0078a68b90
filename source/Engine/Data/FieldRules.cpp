#include "Engine/Data/FieldRules.h"
#include "Engine/Base/Colour.h"
#include "Engine/Base/Errors.h"
#include "Engine/Base/ParseNumber.h"
#include <cmath>

namespace FieldDetail
{

// Numbers also come as text.
static Json Unquoted(const Json& json, Reading& reading)
{
    if (!json.IsText()) return json;
    const std::string& text = json.AsText();
    if (const auto whole = ParseNumber<int64_t>(text)) return *whole;
    if (const auto big = ParseNumber<uint64_t>(text)) return *big;
    if (const auto number = ParseNumber<double>(text)) return *number;
    reading.Fail("a number is needed, not this text");
}

bool ReadBool(const Json& json, Reading& reading)
{
    if (json.IsNull()) return false;
    if (json.Type() == Json::Kind::Bool) return json.AsBool();
    if (json.IsNumber()) return json.AsNumber() != 0;
    std::string text = json.AsText();
    for (char& c : text) c = char(std::tolower((unsigned char)c));
    if (text != "true" && text != "false") reading.Fail("true or false is needed");
    return text == "true";
}

int64_t ReadWhole(const Json& json, Reading& reading, int64_t least, int64_t most)
{
    if (json.IsNull()) return 0;
    Json value = Unquoted(json, reading);
    if (!value.IsNumber()) reading.Fail("a whole number is needed");
    double number = value.AsNumber();
    if (number != std::floor(number)) reading.Fail("a whole number is needed, without decimals");
    bool fits = value.Type() != Json::Kind::BigWhole && number >= -0x1p63 && number < 0x1p63;
    int64_t whole = fits || value.Type() == Json::Kind::Whole ? value.AsWhole() : 0;
    if ((!fits && value.Type() != Json::Kind::Whole) || whole < least || whole > most)
        reading.Fail("the number is too large or too small here");
    return whole;
}

uint64_t ReadBigWhole(const Json& json, Reading& reading)
{
    if (json.IsNull()) return 0;
    Json value = Unquoted(json, reading);
    if (value.Type() == Json::Kind::BigWhole) return value.AsBigWhole();
    return uint64_t(ReadWhole(value, reading, 0, INT64_MAX));
}

double ReadNumber(const Json& json, Reading& reading, double most)
{
    if (json.IsNull()) return 0;
    Json value = Unquoted(json, reading);
    if (!value.IsNumber()) reading.Fail("a number is needed");
    double number = value.AsNumber();
    if (std::isfinite(number) && std::abs(number) > most) reading.Fail("the number is too large");
    return number;
}

void ReadText(std::string& to, const Json& json, Reading& reading)
{
    if (json.IsList() || json.IsObject()) reading.Fail("a text is needed");
    if (json.IsText()) to = json.AsText();
    else to = json.IsNull() ? std::string() : json.Text();
}

char ReadLetter(const Json& json, Reading& reading)
{
    std::string text;
    ReadText(text, json, reading);
    if (text.size() > 1) reading.Fail("one letter is needed");
    return text.empty() ? '\0' : text[0];
}

int64_t ReadEnum(const Json& json, Reading& reading, const NameTable* names, int64_t least, int64_t most)
{
    if (names && json.IsText())
    {
        if (auto value = names->ValueOf(json.AsText()); value && *value >= least && *value <= most) return *value;
        reading.Fail(reading.Strict ? "there is no " + json.AsText() : "this name is not known");
    }
    if (names && names->AreFlags() && json.IsList())
    {
        int64_t flags = 0;
        for (const Json& item : json.Items()) flags |= ReadEnum(item, reading, names, least, most);
        return flags;
    }
    return ReadWhole(json, reading, least, most);
}

void WriteEnum(int64_t value, JsonWriter& writer, FieldRule rule, const NameTable* names)
{
    if (!names || !(writer.How.Names || rule & ByName)) return writer.Whole(value);
    if (!names->AreFlags() || rule & ByName) return writer.Text(names->NameOf(value));
    auto flags = names->FlagsIn(value);
    if (value && flags.empty()) return writer.Whole(value);
    writer.Begin('[');
    for (std::string_view name : flags) writer.Text(name);
    writer.End(']');
}

void BeginRecord(JsonWriter& writer, const std::type_info& type)
{
    writer.Begin('{');
    if (!writer.How.Types) return;
    std::string name = TypeName(type);  // "Core.FillChange, Game": what reads reports expects the module too
    for (size_t i; (i = name.find("::")) != name.npos;) name.replace(i, 2, ".");
    writer.Name("$type");
    writer.Text(name + ", Game");
}

void BeginList(JsonWriter& writer)
{
    if (writer.How.Types)
    {
        writer.Begin('{');
        writer.Name("$type");
        writer.Text("List");
        writer.Name("$values");
    }
    writer.Begin('[');
}

void EndList(JsonWriter& writer)
{
    writer.End(']');
    if (writer.How.Types) writer.End('}');
}

const Json::List& ItemsOf(const Json& json, Reading& reading)
{
    if (const Json* values = json.Find("$values")) return values->Items();
    if (!json.IsList() && !json.IsNull()) reading.Fail("a list is needed");
    return json.Items();
}

void EachEntry(const Json& json, Reading& reading, void* map, ReadEntry read)
{
    for (const auto& [name, value] : json.Members())
    {
        if (name == "$type") continue;
        Reading::Step step(reading, name);
        read(map, name, value, false, reading);
    }
    if (json.IsObject()) return;
    if (!json.IsList() && !json.IsNull()) reading.Fail("an object is needed");
    for (size_t i = 0; i < json.Items().size(); ++i)
    {
        Reading::Step step(reading, i);
        const Json& pair = json.Items()[i];
        const Json* key = pair.Find("Key");
        if (!key || key->IsList() || key->IsObject()) reading.Fail("an entry with Key and Value is needed");
        read(map, key->IsText() ? key->AsText() : key->Text(), pair["Value"], true, reading);
    }
}
}  // namespace FieldDetail

void FieldRules<Colour>::Read(Colour& to, const Json& json, Reading& reading, FieldRule)
{
    auto colour = Colour::Parse(json.AsText());
    if (!colour) reading.Fail("a colour such as #ff8800 is needed");
    to = *colour;
}
void FieldRules<Colour>::Write(const Colour& value, JsonWriter& writer, FieldRule) { writer.Text(value.ToText()); }
void FieldRules<Colour>::Copy(Colour& to, const Colour& from, const Copying&) { to = from; }
