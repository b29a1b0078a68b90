#pragma once
#include <exception>
#include <stdexcept>
#include <string>
#include <string_view>

struct CompressionException : std::runtime_error
{
    CompressionException(const char* message, std::exception_ptr cause)
        : std::runtime_error(message), Cause(std::move(cause))
    {}
    std::exception_ptr Cause;
};

// Long texts as short printable ones: UTF-8, gzip, Ascii85. May be called from any thread.
class GZip
{
public:
    static constexpr size_t MaxSize = 32 << 20;  // of an unpacked text: a few bytes can unpack to gigabytes

    static std::string Zip(std::string_view text);
    static std::string Unzip(std::string_view compressed);
};

// Groups of four bytes as five characters from ! to u, four zero bytes as z; no delimiters, no spaces.
std::string ToAscii85(std::string_view bytes);
std::string FromAscii85(std::string_view text);  // throws std::invalid_argument
