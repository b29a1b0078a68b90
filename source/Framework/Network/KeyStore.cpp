#include "Framework/Network/KeyStore.h"
#include "Framework/Utility/Hex.h"
#include "Framework/Utility/RandomBytes.h"
#include <memory>
#include <openssl/evp.h>
#include <stdexcept>

namespace
{
// A sealed text is the prefix, then nonce, tag and cipher text of AES-256-GCM as hexadecimal digits.
constexpr std::string_view SealedPrefix = "sealed:";
constexpr size_t SealKeySize = 32, NonceSize = 12, TagSize = 16;

unsigned char* Writable(Bytes& bytes) { return reinterpret_cast<unsigned char*>(bytes.data()); }

// In place. Encrypting fills the tag, decrypting checks it.
bool RunGcm(bool encrypts, Bytes key, Bytes nonce, Bytes& text, Bytes& tag)
{
    std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> owned(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    EVP_CIPHER_CTX* cipher = owned.get();
    int length = 0;
    return cipher && EVP_CipherInit_ex(cipher, EVP_aes_256_gcm(), nullptr, Writable(key), Writable(nonce), encrypts) &&
           EVP_CipherUpdate(cipher, Writable(text), &length, Writable(text), int(text.size())) &&
           (encrypts || EVP_CIPHER_CTX_ctrl(cipher, EVP_CTRL_GCM_SET_TAG, TagSize, tag.data())) &&
           EVP_CipherFinal_ex(cipher, Writable(text) + length, &length) &&
           (!encrypts || EVP_CIPHER_CTX_ctrl(cipher, EVP_CTRL_GCM_GET_TAG, TagSize, tag.data()));
}
}  // namespace

std::optional<Bytes> KeyStore::ReadKey() const
{
    std::optional<Bytes> key = _files.Read(KeyFile());
    return key && key->size() == SealKeySize ? key : std::nullopt;
}

std::string KeyStore::Seal(std::string_view secret)
{
    std::optional<Bytes> key = ReadKey();
    if (!key) _files.Write(KeyFile(), key.emplace(RandomBytes(SealKeySize)));

    Bytes nonce = RandomBytes(NonceSize), text(secret), tag(TagSize, '\0');
    if (!RunGcm(true, *key, nonce, text, tag)) throw std::runtime_error("a credential cannot be encrypted");
    return std::string(SealedPrefix) + ToHex(nonce + tag + text);
}

std::optional<std::string> KeyStore::Unseal(const std::string& stored) const
{
    if (!stored.starts_with(SealedPrefix)) return stored;
    std::optional<Bytes> key = ReadKey(), sealed = FromHex(std::string_view(stored).substr(SealedPrefix.size()));
    if (!key || !sealed || sealed->size() < NonceSize + TagSize) return std::nullopt;

    Bytes tag = sealed->substr(NonceSize, TagSize), text = sealed->substr(NonceSize + TagSize);
    if (!RunGcm(false, *key, sealed->substr(0, NonceSize), text, tag)) return std::nullopt;
    return text;
}
