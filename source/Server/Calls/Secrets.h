#pragma once
#include <string>
#include <string_view>

namespace Server
{
class Database;

// Signs texts with a key that is drawn at the first start and kept in the database.
class Signer
{
public:
    explicit Signer(Database& database);
    std::string Sign(std::string_view text) const;  // hexadecimal
    bool Verify(std::string_view text, std::string_view signature) const;

private:
    std::string _key;
};

std::string HashOf(std::string_view secret);                    // hexadecimal
bool SameSecret(std::string_view one, std::string_view other);  // takes as long wherever they differ
}  // namespace Server
