#include "Framework/Utility/GZip.h"
#include "Engine/Base/Utf8.h"
#include <cstdint>
#include <memory>
#include <zlib.h>

namespace
{
constexpr int GzipFormat = 15 + 16;
constexpr size_t Chunk = 4096;

std::string Pack(std::string_view bytes)
{
    z_stream stream{};
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, GzipFormat, 8, Z_DEFAULT_STRATEGY) != Z_OK)
        throw std::runtime_error("the compressor does not start");
    std::unique_ptr<z_stream, int (*)(z_stream*)> end(&stream, deflateEnd);
    std::string packed(deflateBound(&stream, bytes.size()), '\0');
    stream.next_in = (Bytef*)bytes.data();
    stream.avail_in = uInt(bytes.size());
    stream.next_out = (Bytef*)packed.data();
    stream.avail_out = uInt(packed.size());
    if (bytes.size() > UINT32_MAX / 2 || deflate(&stream, Z_FINISH) != Z_STREAM_END)
        throw std::runtime_error("the text is too long");
    packed.resize(stream.total_out);
    return packed;
}

std::string Unpack(std::string_view packed)
{
    z_stream stream{};
    if (inflateInit2(&stream, GzipFormat) != Z_OK) throw std::runtime_error("the decompressor does not start");
    std::unique_ptr<z_stream, int (*)(z_stream*)> end(&stream, inflateEnd);
    stream.next_in = (Bytef*)packed.data();
    stream.avail_in = uInt(packed.size());
    std::string bytes;
    for (int state = Z_OK; state != Z_STREAM_END;)
    {
        size_t done = bytes.size();
        bytes.resize(done + std::max(Chunk, done));
        stream.next_out = (Bytef*)bytes.data() + done;
        stream.avail_out = uInt(bytes.size() - done);
        state = inflate(&stream, Z_NO_FLUSH);
        bytes.resize(bytes.size() - stream.avail_out);
        if (bytes.size() > GZip::MaxSize) throw std::runtime_error("the unpacked text is too long");
        if (state == Z_STREAM_END && stream.avail_in) state = inflateReset(&stream);  // another member follows
        else if (state != Z_OK && state != Z_STREAM_END)
            throw std::runtime_error("the packed data is damaged or cut off");
    }
    return bytes;
}
}  // namespace

std::string GZip::Zip(std::string_view text)
{
    try
    {
        return ToAscii85(Pack(text));
    }
    catch (...)
    {
        throw CompressionException("Compression failed", std::current_exception());
    }
}

std::string GZip::Unzip(std::string_view compressed)
{
    try
    {
        return CleanUtf8(Unpack(FromAscii85(compressed)));
    }
    catch (...)
    {
        throw CompressionException(
            "Decompression failed. Make sure compression is enabled on the server.", std::current_exception());
    }
}

std::string ToAscii85(std::string_view bytes)
{
    std::string text;
    text.reserve(bytes.size() / 4 * 5 + 5);
    for (size_t i = 0; i < bytes.size(); i += 4)
    {
        size_t count = std::min<size_t>(4, bytes.size() - i);
        uint32_t group = 0;
        for (size_t k = 0; k < 4; ++k) group = group << 8 | (k < count ? uint8_t(bytes[i + k]) : 0);
        if (group == 0 && count == 4)
        {
            text += 'z';
            continue;
        }
        char digits[5];
        for (int k = 4; k >= 0; --k, group /= 85) digits[k] = char('!' + group % 85);
        text.append(digits, count + 1);
    }
    return text;
}

std::string FromAscii85(std::string_view text)
{
    std::string bytes;
    bytes.reserve(text.size() / 5 * 4 + 4);
    for (size_t i = 0; i < text.size();)
    {
        if (text[i] == 'z')
        {
            bytes.append(4, '\0');
            ++i;
            continue;
        }
        size_t count = std::min<size_t>(5, text.size() - i);
        uint64_t group = 0;
        for (size_t k = 0; k < 5; ++k)
        {
            char c = k < count ? text[i + k] : 'u';
            if (c < '!' || c > 'u')
                throw std::invalid_argument("character " + std::to_string(i + k) + " does not belong here");
            group = group * 85 + uint64_t(c - '!');
        }
        if (count == 1 || group > UINT32_MAX)
            throw std::invalid_argument("the group at " + std::to_string(i) + " has no meaning");
        for (size_t k = 0; k + 1 < count; ++k) bytes += char(group >> (24 - 8 * k));
        i += count;
    }
    return bytes;
}
