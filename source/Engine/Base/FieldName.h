#pragma once
#include <typeinfo>

class Object;

// What errors call a member. It belongs to the member, and stays whatever that is assigned.
class FieldName
{
public:
    FieldName() = default;
    FieldName(const FieldName&) {}
    FieldName& operator=(const FieldName&) { return *this; }

    void Set(const char* name, const Object* holder)
    {
        _name = name;
        _holder = holder;
    }
    // Gone: "Buttons HomeButtons._btnPlay is not set", or of a value without a name "Button is gone".
    [[noreturn]] void Throw(const std::type_info& type, bool wasSet) const;

private:
    const char* _name = nullptr;
    const Object* _holder = nullptr;  // in which it lies
};
