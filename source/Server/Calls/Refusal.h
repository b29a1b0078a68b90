#pragma once
#include <stdexcept>
#include <string>
#include <string_view>

namespace Server
{
// The server will not do what was asked, and asking again will not change that. The call is undone and answered as a
// fault, which the game's queues drop instead of repeating. The message never quotes what a player sent.
struct Refusal : std::runtime_error
{
    static constexpr const char* GeneralKey = "DefaultFaultMessage";

    Refusal(int status, const std::string& message, const char* faultKey = GeneralKey)
        : std::runtime_error(message), Status(status), FaultKey(faultKey)
    {}
    static Refusal BadInput(const std::string& message, const char* key = GeneralKey) { return {400, message, key}; }
    static Refusal Forbidden(const std::string& message) { return {403, message, "FaultNotAllowed"}; }
    static Refusal NotFound(const std::string& message, const char* key = GeneralKey) { return {404, message, key}; }
    static Refusal Conflict(const std::string& message, const char* key = GeneralKey) { return {409, message, key}; }

    int Status;
    const char* FaultKey;  // of the text that the player reads, in assets/texts/*/server.json
};

// The server does not know who is calling. Not a fault: the game signs in anew and repeats the call.
struct Unauthorized : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

// Refuses a text of more than so many characters.
void LimitLength(std::string_view text, size_t characters, std::string_view what);
}  // namespace Server
