#pragma once
#include "Engine/Base/Clock.h"
#include <memory>

class FieldList;

// What a token says about itself, in the part before its dot.
struct SessionClaims
{
    std::string UserId, Username;
    int64_t ExpiresAt = 0;  // Unix seconds

    std::string Encode() const;  // its JSON as hexadecimal digits
    static std::optional<SessionClaims> Decode(std::string_view encoded);
    void Fields(FieldList& f);
};

struct PlayerSession;
using SessionPtr = std::shared_ptr<const PlayerSession>;

// The player is signed in.
struct PlayerSession : SessionClaims
{
    std::string AuthToken;  // a credential: never logged

    bool HasExpired(UtcTime now) const;
    static SessionPtr Restore(std::string token);  // none when the text is no token
};
