#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// An address taken apart: "http://host:8470/groups/a%20b/kick?users=1&users=2".
struct WebAddress
{
    struct Argument
    {
        std::string Name, Value;
    };

    std::string Scheme, Host;           // both empty for an address that begins with its path
    int Port = 0;                       // the scheme's usual one unless another is named
    std::vector<std::string> Segments;  // of the path, unescaped: "groups", "a b", "kick"
    std::vector<Argument> Query;        // unescaped

    static std::optional<WebAddress> Parse(std::string_view text);  // none when it is malformed

    std::string ValueOf(std::string_view name) const;  // the first; empty when there is none
    std::vector<std::string> ValuesOf(std::string_view name) const;
    void Add(const std::string& name, const std::vector<std::string>& values);  // one argument for each

    std::string Authority() const;  // "host:8470"
    std::string Target() const;     // path and query, escaped
    std::string ToString() const { return Scheme + "://" + Authority() + Target(); }
};
