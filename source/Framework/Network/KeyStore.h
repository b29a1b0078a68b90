#pragma once
#include "Engine/Data/Files.h"

// Encrypts credentials that are kept among the preferences. The key is drawn once and lies in a file of its own that
// only the player's user may read: what a phone's key store does.
class KeyStore
{
public:
    explicit KeyStore(Files& files) : _files(files) {}

    std::string Seal(std::string_view secret);  // throws when a new key cannot be kept
    // A text that was never sealed is itself. None when it is damaged or its key is gone.
    std::optional<std::string> Unseal(const std::string& stored) const;

private:
    std::optional<Bytes> ReadKey() const;
    Path KeyFile() const { return _files.Data() / "credentials.key"; }

    Files& _files;
};
