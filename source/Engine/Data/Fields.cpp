#include "Engine/Data/Fields.h"
#include "Engine/Base/Errors.h"
#include <set>

// ---- places and errors ----

std::string Reading::Place() const
{
    std::string place;
    std::string_view member;
    for (const Step* step = _step; step; step = step->_outer)
    {
        member = step->_name;
        place.insert(0, member.data() ? "." + std::string(member) : "[" + std::to_string(step->_index) + "]");
    }
    if (_search) return _search->PlaceOf(member) + place;
    if (Where.empty() && _type) return TypeName(*_type) + place;
    return Where + place;
}

void Reading::Fail(std::string_view what) const { throw BadData(Place() + ": " + std::string(what)); }

const char* Copying::Path() const
{
    std::string path;
    for (const Copying* at = this; at->Outer; at = at->Outer)
    {
        const bool isOutermost = !at->Outer->Outer;
        if (!at->Name) path.insert(0, "[" + std::to_string(at->Index) + "]");
        else path.insert(0, (isOutermost ? "" : ".") + std::string(at->Name));
    }
    static std::set<std::string> paths;
    return paths.insert(std::move(path)).first->c_str();
}

// ---- lists of fields ----

void FieldList::Add(const Field& field)
{
    if (!_writer)
    {
        if (All.empty()) All.reserve(16);
        All.push_back(field);
        return;
    }
    if (field.Rule & ReadOnly || (field.Rule & SkipNull && field.Type->IsNull(field.Value))) return;
    _writer->Name(field.Name);
    field.Type->Write(field.Value, *_writer, field.Rule);
}

template <class Use> void FieldList::Match(const Json& json, Reading& reading, Use use)
{
    if (!json.IsObject()) reading.Fail("an object is needed");
    const Field* rest = !All.empty() && !All.back().Name ? &All.back() : nullptr;
    Json others;
    size_t next = 0;  // members mostly come in the order of the fields
    for (const auto& [name, value] : json.Members())
    {
        const Field* field = nullptr;
        for (size_t i = 0; i < All.size() && !field; ++i, ++next)
        {
            if (next >= All.size()) next = 0;
            if (All[next].Name && name == All[next].Name) field = &All[next];
        }
        Reading::Step step(reading, name);
        if (field && !(field->Rule & WriteOnly))
        {
            try
            {
                use(*field, value);
            }
            catch (const BadData&)
            {
                throw;
            }
            catch (const std::exception& error)
            {
                reading.Fail(error.what());
            }
        }
        else if (!field && rest) others.Members().push_back({name, value});
        else if (!field && reading.Strict && name != "$type") reading.Fail("there is no such field");
    }
    if (rest) use(*rest, others);
}

void FieldList::Read(const Json& json, Reading& reading)
{
    Match(json, reading,
        [&](const Field& field, const Json& value) { field.Type->Read(field.Value, value, reading, field.Rule); });
}

void FieldList::Test(const Json& json, Reading& reading)
{
    Match(json, reading, [&](const Field& field, const Json& value) {
        if (field.Type->Test) field.Type->Test(value, reading, field.Rule);
    });
}

void FieldList::CopyFrom(const FieldList& from, const Copying& place)
{
    if (All.size() != from.All.size()) throw std::logic_error("Fields must list the same members every time");
    for (size_t i = 0; i < All.size(); ++i)
        if (!(All[i].Rule & (WriteOnly | ReadOnly)))
            All[i].Type->Copy(All[i].Value, from.All[i].Value, place.Member(All[i].Name));
}
