#pragma once
#include <exception>
#include <stdexcept>
#include <string>
#include <typeinfo>

// Thrown to end a task that nobody needs any more. Not a std::exception: whoever catches faults never takes it for one.
struct Cancelled
{};

// Something destroyed or disposed was used.
struct Gone : std::logic_error
{
    using std::logic_error::logic_error;
};

// Thrown by Component::Created when the whole copy would be of no use: it is taken back, and whoever asked for it
// learns why. After any other fault the rest of the copy stands.
struct Refused : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

// "std::runtime_error: no answer"
std::string Describe(std::exception_ptr error);

std::string TypeName(const std::type_info& type);
std::string ShortTypeName(const std::type_info& type);  // without namespaces
