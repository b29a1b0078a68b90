#include "Engine/Base/Errors.h"
#include <cstdlib>
#include <cxxabi.h>
#include <memory>

std::string Describe(std::exception_ptr error)
{
    try
    {
        std::rethrow_exception(error);
    }
    catch (const std::exception& e)
    {
        return TypeName(typeid(e)) + ": " + e.what();
    }
    catch (const Cancelled&)
    {
        return "cancelled";
    }
    catch (...)
    {
        return "unknown error";
    }
}

std::string TypeName(const std::type_info& type)
{
    if (type == typeid(std::string)) return "std::string";
    std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), std::free);
    return name ? name.get() : type.name();
}

std::string ShortTypeName(const std::type_info& type)
{
    std::string name = TypeName(type);
    size_t end = std::min(name.find('<'), name.size());  // what is inside a template's brackets stays whole
    size_t colon = name.rfind(':', end);
    return colon == std::string::npos ? name : name.substr(colon + 1);
}
