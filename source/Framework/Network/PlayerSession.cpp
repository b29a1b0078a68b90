#include "Framework/Network/PlayerSession.h"
#include "Engine/Data/Fields.h"
#include "Framework/Utility/Hex.h"
#include <algorithm>

void SessionClaims::Fields(FieldList& f) { f("UserId", UserId)("Username", Username)("ExpiresAt", ExpiresAt); }

std::string SessionClaims::Encode() const { return ToHex(ToJson(*this)); }

std::optional<SessionClaims> SessionClaims::Decode(std::string_view encoded)
{
    std::optional<std::string> text = FromHex(encoded);
    if (!text) return std::nullopt;
    try
    {
        return FromJson<SessionClaims>(std::string_view(*text));
    }
    catch (const BadData&)
    {
        return std::nullopt;
    }
}

bool PlayerSession::HasExpired(UtcTime now) const { return UnixSeconds(now) >= ExpiresAt; }

SessionPtr PlayerSession::Restore(std::string token)
{
    // The token goes into a header of every request.
    constexpr size_t MaxLength = 4096;
    auto isPrintable = [](char letter) { return letter > ' ' && letter <= '~'; };
    if (token.size() > MaxLength || !std::ranges::all_of(token, isPrintable)) return nullptr;

    auto claims = Decode(std::string_view(token).substr(0, token.find('.')));
    if (!claims || claims->UserId.empty()) return nullptr;
    return std::make_shared<const PlayerSession>(PlayerSession{std::move(*claims), std::move(token)});
}
