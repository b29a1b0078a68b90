#include "Engine/Data/PngFile.h"
#include <zlib.h>

static std::string BigEndian(size_t number)
{
    return {char(number >> 24), char(number >> 16), char(number >> 8), char(number)};
}

static void AddChunk(std::string& file, std::string_view kind, std::string_view data)
{
    file += BigEndian(data.size());
    const size_t checked = file.size();
    file.append(kind).append(data);
    file += BigEndian(crc32(0, reinterpret_cast<const Bytef*>(&file[checked]), uInt(file.size() - checked)));
}

std::string PngFile(int width, int height, PngPixels pixels, std::span<const std::byte> rows, std::string_view palette)
{
    constexpr int Quickly = 1;
    constexpr char BitsPerChannel = 8;
    uLongf size = compressBound(rows.size());
    std::string packed(size, '\0');
    compress2(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(rows.data()), rows.size(),
        Quickly);
    packed.resize(size);

    std::string file = "\x89PNG\r\n\x1a\n";
    AddChunk(file, "IHDR",
        BigEndian(size_t(width)) + BigEndian(size_t(height)) + std::string{BitsPerChannel, char(pixels), 0, 0, 0});
    if (!palette.empty()) AddChunk(file, "PLTE", palette);
    AddChunk(file, "IDAT", packed);
    AddChunk(file, "IEND", "");
    return file;
}
