#pragma once
#include "Engine/Base/Colour.h"
#include <cstdint>
#include <filesystem>
#include <new>
#include <optional>
#include <span>
#include <vector>

// Whole pixels; counted from the upper left, as pictures are stored.
struct PixelArea
{
    int X = 0, Y = 0, Width = 0, Height = 0;
    bool IsEmpty() const { return Width <= 0 || Height <= 0; }
    PixelArea Framed() const { return {X - 1, Y - 1, Width + 2, Height + 2}; }  // with the clear pixel around it
};

void* AllocateZeroed(size_t bytes);
void FreeZeroed(void* memory, size_t bytes);
void ProvideZeroed(void* memory, size_t bytes);  // now, and not when it is first written to: for threads with time

// Takes memory that is zero already and leaves it alone: large pages cost only what is drawn into them.
template <class T> struct ZeroedMemory
{
    using value_type = T;
    ZeroedMemory() = default;
    template <class U> ZeroedMemory(const ZeroedMemory<U>&) {}
    T* allocate(size_t count)
    {
        if (void* memory = AllocateZeroed(count * sizeof(T))) return static_cast<T*>(memory);
        throw std::bad_alloc();
    }
    void deallocate(T* memory, size_t count) { FreeZeroed(memory, count * sizeof(T)); }
    void construct(T*) {}
    void construct(T* at, const T& value) { *at = value; }
    bool operator==(const ZeroedMemory&) const = default;
};

// Pixels of 8-bit red, green, blue and opacity, the colours multiplied by the opacity.
class Bitmap
{
public:
    Bitmap() = default;
    Bitmap(int width, int height) : Width(width), Height(height), Pixels(size_t(width) * size_t(height)) {}

    int Width = 0, Height = 0;
    std::vector<uint32_t, ZeroedMemory<uint32_t>> Pixels;  // byte order R, G, B, A

    bool IsEmpty() const { return Pixels.empty(); }
    uint32_t* Row(int y) { return Pixels.data() + size_t(y) * size_t(Width); }
    const uint32_t* Row(int y) const { return Pixels.data() + size_t(y) * size_t(Width); }

    static std::optional<Bitmap> Decode(
        std::span<const std::byte> bytes);  // WebP, PNG or JPEG; none when it is neither
    // As the picture says at its beginning, without decoding it. None when that does not tell.
    static std::optional<PixelArea> SizeOf(std::span<const std::byte> bytes);
    static std::optional<Bitmap> DecodeSvg(std::span<const std::byte> bytes, int width, int height);

    Bitmap Scaled(int width, int height) const;  // averages when smaller, bilinear when larger
    Bitmap Grey() const;                         // a quarter of the colour is left
    Bitmap Silhouette() const;                   // white where it was opaque
    Bitmap Contoured(float width) const;         // with a line around what is painted, in the dark of its mean colour
    void Blur(float radius);
    void Draw(const Bitmap& over, int x, int y);
    void CopyTo(Bitmap& to, int x, int y) const;            // with its upper left pixel there
    void SavePng(const std::filesystem::path& file) const;  // throws when it cannot be written
};

uint32_t Pack(const Colour& colour);  // multiplied by its opacity
