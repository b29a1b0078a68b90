/*
 * Takes addresses apart and puts them together again. Parse cuts fragment, query and path off as
 * views of the text, and unescapes each piece only after the splitting, so "a%2Fb" stays one
 * segment, "a/b". Authority and Target go the other way: they always name the port and escape
 * whatever is not unreserved.
 */
#include "Engine/Web/WebAddress.h"
#include <algorithm>
#include <charconv>

namespace
{
bool IsUnreserved(char letter)
{
    bool isLetter = (letter >= 'a' && letter <= 'z') || (letter >= 'A' && letter <= 'Z');
    return isLetter || (letter >= '0' && letter <= '9') ||
           std::string_view("-._~").find(letter) != std::string_view::npos;
}

std::string Escape(std::string_view text)
{
    constexpr const char* Digits = "0123456789ABCDEF";
    std::string escaped;
    for (char letter : text)
    {
        // A char may be negative, and its shifted value would then index before the digits. A
        // space, 0x20, becomes "%20".
        auto byte = static_cast<unsigned char>(letter);
        if (IsUnreserved(letter)) escaped += letter;
        else escaped += {'%', Digits[byte >> 4], Digits[byte & 15]};
    }
    return escaped;
}

// A percent sign without two hexadecimal digits stands for itself.
std::string Unescape(std::string_view text)
{
    std::string plain;
    for (size_t i = 0; i < text.size(); ++i)
    {
        unsigned char byte = 0;
        const char* at = text.data() + i;
        // Both digits must be there and be consumed: "%41" becomes "A" and skips two letters,
        // while "%4G" stops after one digit and stays as it is. A plus sign is not turned into a
        // space.
        bool isEscape = *at == '%' && i + 2 < text.size() && std::from_chars(at + 1, at + 3, byte, 16).ptr == at + 3;
        plain += isEscape ? char(byte) : *at;
        if (isEscape) i += 2;
    }
    return plain;
}

// Takes what stands before the separator off the text, and the separator with it.
std::string_view CutAt(std::string_view& text, char separator)
{
    std::string_view front = text.substr(0, text.find(separator));
    // Without a separator the front is the whole text, and one more than its size would run past
    // the end. "a/b" gives "a" and leaves "b"; "a" leaves nothing.
    text.remove_prefix(std::min(front.size() + 1, text.size()));
    return front;
}

bool ReadAuthority(std::string_view text, WebAddress& address)
{
    bool isBracketed = text.starts_with('[');  // IPv6
    // The search starts at the closing bracket to pass over the colons of the host: "[::1]:8470"
    // gives host "::1" and port 8470. If the bracket is missing, no colon is found and the next
    // check refuses the text.
    size_t colon = text.find(':', isBracketed ? text.find(']') : 0);
    std::string_view host = text.substr(0, colon);
    if (isBracketed && !host.ends_with(']')) return false;
    if (isBracketed) host = host.substr(1, host.size() - 2);
    // Anything else makes the address malformed, such as the "@" in "user@host".
    auto isAllowed = [&](char letter) { return IsUnreserved(letter) || (isBracketed && letter == ':'); };
    if (host.empty() || !std::ranges::all_of(host, isAllowed)) return false;

    address.Host = host;
    address.Port = address.Scheme == "https" || address.Scheme == "wss" ? 443 : 80;
    if (colon == text.npos) return true;
    const char* end = text.data() + text.size();
    auto [stop, error] = std::from_chars(text.data() + colon + 1, end, address.Port);
    // Refuses "host:", which has no digits, "host:80x", where reading stops early, and ports
    // outside 1 to 65535.
    return error == std::errc() && stop == end && address.Port > 0 && address.Port < 65536;
}
}  // namespace

std::optional<WebAddress> WebAddress::Parse(std::string_view text)
{
    WebAddress address;
    // The fragment goes first, so a question mark within it does not start a query. After the next
    // cut, text holds only the query.
    text = CutAt(text, '#');
    std::string_view path = CutAt(text, '?');
    // A text that begins with a slash has no authority, and its scheme and host stay empty.
    if (!path.starts_with('/'))
    {
        size_t schemeEnd = path.find("://");
        if (schemeEnd == path.npos) return std::nullopt;
        address.Scheme = path.substr(0, schemeEnd);
        path.remove_prefix(schemeEnd + 3);
        if (!ReadAuthority(CutAt(path, '/'), address)) return std::nullopt;
    }
    // Empty pieces are dropped, so "/a//b/" gives "a" and "b".
    while (!path.empty())
        if (std::string_view segment = CutAt(path, '/'); !segment.empty())
            address.Segments.push_back(Unescape(segment));
    while (!text.empty())
    {
        std::string_view value = CutAt(text, '&');
        // Cuts at the first equals sign: "x=1=2" has the value "1=2", and "x" alone an empty one.
        std::string_view name = CutAt(value, '=');
        address.Query.push_back({Unescape(name), Unescape(value)});
    }
    return address;
}

std::string WebAddress::ValueOf(std::string_view name) const
{
    auto found = std::ranges::find(Query, name, &Argument::Name);
    return found == Query.end() ? std::string() : found->Value;
}

std::vector<std::string> WebAddress::ValuesOf(std::string_view name) const
{
    std::vector<std::string> values;
    for (const Argument& argument : Query)
        if (argument.Name == name) values.push_back(argument.Value);
    return values;
}

void WebAddress::Add(const std::string& name, const std::vector<std::string>& values)
{
    for (const std::string& value : values) Query.push_back({name, value});
}

std::string WebAddress::Authority() const
{
    // A colon in the host means IPv6, which needs its brackets back to keep the port apart:
    // "[::1]:8470".
    return (Host.find(':') == Host.npos ? Host : "[" + Host + "]") + ":" + std::to_string(Port);
}

std::string WebAddress::Target() const
{
    // Without segments the target is still "/", since a request line needs a path.
    std::string target = Segments.empty() ? "/" : "";
    for (const std::string& segment : Segments) target += "/" + Escape(segment);
    // The loop runs over references, so comparing addresses finds the first argument, which gets
    // "?" while the others get "&".
    for (const Argument& argument : Query)
        target += (&argument == &Query.front() ? "?" : "&") + Escape(argument.Name) + "=" + Escape(argument.Value);
    return target;
}
