/*
 * Fills a string from OpenSSL's random generator and throws unless that reports success.
 */
#include "Framework/Utility/RandomBytes.h"
#include <openssl/rand.h>
#include <stdexcept>

std::string RandomBytes(size_t count)
{
    std::string bytes(count, '\0');
    if (RAND_bytes(reinterpret_cast<unsigned char*>(bytes.data()), int(count)) != 1)
        throw std::runtime_error("the system gives no random bytes");
    return bytes;
}
