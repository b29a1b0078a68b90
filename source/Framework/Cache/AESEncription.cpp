#include "Framework/Cache/AESEncription.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Framework/Utility/RandomBytes.h"
#include <memory>
#include <openssl/evp.h>
#include <stdexcept>

namespace
{
constexpr size_t AesKeySize = 32, AesBlockSize = 16;
enum class CipherWay { Decrypt, Encrypt };

const unsigned char* CipherInput(std::string_view bytes)
{
    return reinterpret_cast<const unsigned char*>(bytes.data());
}
unsigned char* CipherOutput(std::string& bytes) { return reinterpret_cast<unsigned char*>(bytes.data()); }

std::string KeyToBase64(std::string_view bytes)
{
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    text.resize(size_t(EVP_EncodeBlock(CipherOutput(text), CipherInput(bytes), int(bytes.size()))));
    return text;
}

std::string KeyFromBase64(std::string_view text, size_t size)
{
    std::string bytes(text.size(), '\0');
    if (text.size() != (size + 2) / 3 * 4 ||
        EVP_DecodeBlock(CipherOutput(bytes), CipherInput(text), int(text.size())) < 0)
        throw std::runtime_error("the stored key is damaged");
    bytes.resize(size);
    return bytes;
}

std::string RunCipher(CipherWay way, std::string_view input, std::string_view key, std::string_view iv)
{
    std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    std::string output(input.size() + AesBlockSize, '\0');
    int body = 0, tail = 0;
    bool isDone =
        cipher && input.size() < INT32_MAX - AesBlockSize &&
        EVP_CipherInit_ex(cipher.get(), EVP_aes_256_cbc(), nullptr, CipherInput(key), CipherInput(iv), int(way)) &&
        EVP_CipherUpdate(cipher.get(), CipherOutput(output), &body, CipherInput(input), int(input.size())) &&
        EVP_CipherFinal_ex(cipher.get(), CipherOutput(output) + body, &tail);
    if (!isDone) throw std::runtime_error(way == CipherWay::Encrypt ? "the cipher failed" : "the key does not fit");
    output.resize(size_t(body + tail));
    return output;
}
}  // namespace

std::string AESEncription::Encrypt(std::string_view plainText, const std::string& hashName, PlayerPrefsPro& preferences)
{
    const std::string key = RandomBytes(AesKeySize), iv = RandomBytes(AesBlockSize);
    std::string bytes = RunCipher(CipherWay::Encrypt, plainText, key, iv);
    preferences.SetString(KeyEntry(hashName), KeyToBase64(key));
    preferences.SetString(IvEntry(hashName), KeyToBase64(iv));
    return bytes;
}

std::optional<std::string> AESEncription::Decrypt(
    std::string_view bytes, const std::string& hashName, const PlayerPrefsPro& preferences)
{
    const std::string key = preferences.GetString(KeyEntry(hashName)), iv = preferences.GetString(IvEntry(hashName));
    if (key.empty() || iv.empty()) return std::nullopt;
    return RunCipher(CipherWay::Decrypt, bytes, KeyFromBase64(key, AesKeySize), KeyFromBase64(iv, AesBlockSize));
}
