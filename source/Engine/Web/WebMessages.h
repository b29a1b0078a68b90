#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct WebHeader
{
    std::string Name, Value;
};

// What requests and answers share. Names of headers are compared without regard to case.
struct WebMessage
{
    std::vector<WebHeader> Headers;

    std::string HeaderOf(std::string_view name) const;    // empty when there is none
    void SetHeader(std::string name, std::string value);  // replaces one of the same name
};

struct WebRequest : WebMessage
{
    std::string Method = "GET";
    std::string Address;  // "http://host:port/path?query"; "ws://…" for a socket
    std::string Body;
    double TimeLimit = 10;  // real seconds
};

struct WebAnswer : WebMessage
{
    static constexpr size_t MaxText = 16 << 20;  // bytes

    int Status = 0;  // 0: there was no answer, and Fault says why
    std::optional<std::string> Text;
    std::string Fault;

    bool Ok() const { return Status >= 200 && Status < 300; }

    static WebAnswer Of(int status, std::string text);
    static WebAnswer None(std::string fault);
};

bool EqualsIgnoringCase(std::string_view a, std::string_view b);  // of ASCII letters
