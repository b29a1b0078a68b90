#include "Engine/Base/FieldName.h"
#include "Engine/Base/Errors.h"
#include "Engine/Base/Object.h"

void FieldName::Throw(const std::type_info& type, bool wasSet) const
{
    std::string name = _holder ? _holder->Describe() + "." : ShortTypeName(type) + (_name ? " " : "");
    if (_name) name += _name;
    throw Gone(name + (wasSet ? " is gone" : " is not set"));
}
