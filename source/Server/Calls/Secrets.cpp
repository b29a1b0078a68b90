#include "Server/Calls/Secrets.h"
#include "Framework/Utility/Hex.h"
#include "Framework/Utility/RandomBytes.h"
#include "Server/Database/Database.h"
#include <array>
#include <openssl/crypto.h>
#include <openssl/hmac.h>
#include <openssl/sha.h>

namespace Server
{
using Digest = std::array<unsigned char, SHA256_DIGEST_LENGTH>;

static std::string HexOf(const Digest& bytes)
{
    return ToHex({reinterpret_cast<const char*>(bytes.data()), bytes.size()});
}

static const unsigned char* BytesOf(std::string_view text)
{
    return reinterpret_cast<const unsigned char*>(text.data());
}

Signer::Signer(Database& database) : _key(database.Text("SELECT value FROM secrets WHERE name = 'signing'"))
{
    if (!_key.empty()) return;
    _key = ToHex(RandomBytes(SHA256_DIGEST_LENGTH));
    database.Run("INSERT INTO secrets VALUES ('signing', ?1)", _key);
}

std::string Signer::Sign(std::string_view text) const
{
    Digest digest;
    if (!HMAC(EVP_sha256(), _key.data(), int(_key.size()), BytesOf(text), text.size(), digest.data(), nullptr))
        throw std::runtime_error("signing has failed");
    return HexOf(digest);
}

bool Signer::Verify(std::string_view text, std::string_view signature) const
{
    return SameSecret(Sign(text), signature);
}

std::string HashOf(std::string_view secret)
{
    Digest digest;
    SHA256(BytesOf(secret), secret.size(), digest.data());
    return HexOf(digest);
}

bool SameSecret(std::string_view one, std::string_view other)
{
    return one.size() == other.size() && CRYPTO_memcmp(one.data(), other.data(), one.size()) == 0;
}
}  // namespace Server
