#include "Engine/Draw/Pictures.h"
#include <array>
#include <fstream>
#include <sstream>

namespace
{
struct Shadow
{
    Vector2 Offset;
    float Blur = 0;
    Colour Tone = Clear;
    float Outset() const
    {
        return Blur > 0 ? std::ceil(Blur * 1.5f + std::max(std::abs(Offset.X), std::abs(Offset.Y))) : 0;
    }
};

using Bytes = std::vector<std::byte>;
Bytes ReadAll(const std::filesystem::path& file)
{
    std::ifstream in(file, std::ios::binary);
    Bytes bytes(std::filesystem::file_size(file));
    if (!in.read(reinterpret_cast<char*>(bytes.data()), std::streamsize(bytes.size())))
        throw std::runtime_error("cannot read " + file.string());
    return bytes;
}

std::string Attribute(std::string_view tag, std::string name)
{
    name += "=\"";
    size_t at = tag.find(" " + name);
    if (at == tag.npos) at = tag.find("\n" + name);
    if (at == tag.npos) return {};
    at += name.size() + 1;
    return std::string(tag.substr(at, tag.find('"', at) - at));
}
}  // namespace

// Keeps the sizes in which it has been drawn, each packed on its own.
class PackedPicture : public Picture
{
public:
    explicit PackedPicture(std::shared_ptr<Atlas> atlas) : _atlas(std::move(atlas)) {}

    // Half steps between sizes keep the texels finer than the pixels, but never twice as fine: smooth and sharp.
    // A size seen only in passing, while something grows or shrinks, is made of its neighbour.
    Packed Pack(float pixelsPerUnit, PictureLook look) const override
    {
        float usual = _atlas->UsualScale();
        if (std::exchange(_usual, usual) != usual) _levels.clear();
        int step = int(std::ceil(2 * std::log2(std::clamp(pixelsPerUnit, 1e-3f, Largest()) / usual) - 0.1f));
        Level& level = At(step, look);
        uint64_t frame = _atlas->Frame();
        if (!level.IsPacked())
        {
            uint64_t last = std::exchange(level.Asked, frame);
            if (last != frame) level.Frames = last + 1 == frame ? level.Frames + 1 : 1;
            Level* near = _atlas->IsExact ? nullptr : Nearest(step, look);
            if (near && (level.Frames < 12 || !_atlas->TakeTurn())) return Show(*near, frame);
            Make(level);
        }
        return Show(level, frame);
    }

protected:
    virtual float Largest() const = 0;  // texels for a unit
    virtual Bitmap Render(int width, int height) const = 0;
    Shadow _shadow;

private:
    struct Level
    {
        int Step;
        PictureLook Look;
        PatchRef Pixels = nullptr;
        float Scale = 1;
        int Outset = 0;
        uint64_t Asked = 0;  // the frame
        int Frames = 0;      // in a row that asked before it was made
        bool IsPacked() const { return Pixels && Pixels->In; }
    };

    Level& At(int step, PictureLook look) const
    {
        for (Level& level : _levels)
            if (level.Step == step && level.Look == look) return level;
        return _levels.emplace_back(step, look);
    }
    Level* Nearest(int step, PictureLook look) const
    {
        Level* near = nullptr;
        for (Level& level : _levels)
            if (level.Look == look && level.IsPacked() &&
                (!near || std::abs(level.Step - step) < std::abs(near->Step - step)))
                near = &level;
        return near;
    }
    Packed Show(const Level& level, uint64_t frame) const
    {
        level.Pixels->Used = frame;
        return {level.Pixels, level.Scale, level.Outset};
    }

    void Make(Level& level) const
    {
        level.Scale = std::min(_atlas->UsualScale() * std::exp2(float(level.Step) / 2), Largest());
        int width = std::max(1, int(Size.X * level.Scale + 0.5f)),
            height = std::max(1, int(Size.Y * level.Scale + 0.5f));
        Bitmap bitmap = Render(width, height);
        if (level.Look == PictureLook::Grey) bitmap = bitmap.Grey();
        if (level.Look == PictureLook::White || level.Look == PictureLook::Hole) bitmap = bitmap.Silhouette();

        level.Outset = level.Look == PictureLook::Hole ? 1 : int(std::ceil(_shadow.Outset() * level.Scale));
        if (level.Outset > 0) bitmap = Surrounded(bitmap, level);
        level.Pixels = _atlas->Add(bitmap);
        level.Frames = 0;
    }

    Bitmap Surrounded(const Bitmap& bitmap, const Level& level) const
    {
        int outset = level.Outset;
        Bitmap whole(bitmap.Width + 2 * outset, bitmap.Height + 2 * outset);
        if (level.Look == PictureLook::Plain || level.Look == PictureLook::Grey)
        {
            whole.Draw(bitmap, outset + int(std::lround(_shadow.Offset.X * level.Scale)),
                outset - int(std::lround(_shadow.Offset.Y * level.Scale)));
            whole.Blur(_shadow.Blur * level.Scale);
            for (uint32_t& pixel : whole.Pixels)
                pixel = ::Pack(_shadow.Tone.WithAlpha(_shadow.Tone.A * float(pixel >> 24) / 255));
        }
        whole.Draw(bitmap, outset, outset);
        if (level.Look == PictureLook::Hole)
            for (uint32_t& pixel : whole.Pixels) pixel = ~pixel;
        return whole;
    }

    std::shared_ptr<Atlas> _atlas;
    mutable std::vector<Level> _levels;
    mutable float _usual = 0;
};

namespace
{
class FilePicture : public PackedPicture
{
public:
    FilePicture(std::shared_ptr<Atlas> atlas, std::filesystem::path file, bool castsShadow)
        : PackedPicture(std::move(atlas)), _file(std::move(file)), _isSvg(_file.extension() == ".svg")
    {
        if (_isSvg) ReadTag();
        else Size = BitmapSize();
        if (castsShadow && _shadow.Blur == 0)
        {
            float size = std::max(Size.X, Size.Y);
            _shadow = {{0, -0.035f * size}, 0.035f * size, Colour{0.05f, 0.08f, 0.2f, 0.45f}};
        }
    }

private:
    void ReadTag()
    {
        Bytes bytes = ReadAll(_file);
        std::string_view text(reinterpret_cast<const char*>(bytes.data()), bytes.size());
        size_t begin = text.find("<svg");
        std::string_view tag =
            begin == text.npos ? std::string_view() : text.substr(begin, text.find('>', begin) - begin);
        auto numbers = [&](const char* name) {
            std::array<float, 4> read{};
            std::istringstream in(Attribute(tag, name));
            in.imbue(std::locale::classic());
            for (float& number : read) in >> number;
            return read;
        };
        auto box = numbers("viewBox");
        Size = {numbers("width")[0], numbers("height")[0]};
        if (box[2] > 0 && box[3] > 0) Size = {box[2], box[3]};
        if (Size.X <= 0 || Size.Y <= 0) throw std::runtime_error(_file.string() + ": no width and height");
        if (float pixels = numbers("data-pixels")[0]; pixels > 0) _largest = pixels / std::max(Size.X, Size.Y);
        auto slices = numbers("data-borders");
        Slices = {slices[0], slices[1], slices[2], slices[3]};

        std::istringstream shadow(Attribute(tag, "data-shadow"));
        std::string tone;
        if (shadow >> _shadow.Offset.X >> _shadow.Offset.Y >> _shadow.Blur >> tone)
            _shadow.Tone = Colour::Parse(tone).value_or(Black);
    }
    // From its first bytes: most pictures that a template names are not shown at once.
    Vector2 BitmapSize() const
    {
        std::array<unsigned char, 32> head{};
        std::ifstream(_file, std::ios::binary).read(reinterpret_cast<char*>(head.data()), head.size());
        std::string_view text(reinterpret_cast<char*>(head.data()), head.size());
        auto little = [&](size_t at, int bytes) {
            int value = 0;
            while (bytes-- > 0) value = value << 8 | head[at + size_t(bytes)];
            return value;
        };
        auto big = [&](size_t at) { return head[at] << 24 | head[at + 1] << 16 | head[at + 2] << 8 | head[at + 3]; };
        if (text.substr(12, 4) == "VP8X") return {float(1 + little(24, 3)), float(1 + little(27, 3))};
        if (text.substr(12, 4) == "VP8 ") return {float(little(26, 2) & 0x3fff), float(little(28, 2) & 0x3fff)};
        if (text.substr(12, 4) == "VP8L")
            return {float(1 + (little(21, 4) & 0x3fff)), float(1 + (little(21, 4) >> 14 & 0x3fff))};
        if (text.substr(12, 4) == "IHDR") return {float(big(16)), float(big(20))};
        throw std::runtime_error(_file.string() + " is no picture");
    }
    Bitmap Load() const
    {
        auto bitmap = Bitmap::Decode(ReadAll(_file));
        if (!bitmap) throw std::runtime_error(_file.string() + " is no picture");
        return std::move(*bitmap);
    }
    float Largest() const override
    {
        return !_isSvg ? 1 : _largest > 0 ? _largest : float(Atlas::PageSize - 64) / std::max(Size.X, Size.Y);
    }
    Bitmap Render(int width, int height) const override
    {
        if (!_isSvg) return Load().Scaled(width, height);
        auto drawn = Bitmap::DecodeSvg(ReadAll(_file), width, height);
        if (!drawn) throw std::runtime_error(_file.string() + " cannot be drawn");
        return drawn->Scaled(width, height);
    }

    std::filesystem::path _file;
    bool _isSvg;
    float _largest = 0;  // texels for a unit, when the SVG says so
};

class MemoryPicture : public PackedPicture
{
public:
    MemoryPicture(std::shared_ptr<Atlas> atlas, Bitmap bitmap)
        : PackedPicture(std::move(atlas)), _bitmap(std::move(bitmap))
    {
        Size = {float(_bitmap.Width), float(_bitmap.Height)};
    }

private:
    float Largest() const override { return 1; }
    Bitmap Render(int width, int height) const override { return _bitmap.Scaled(width, height); }
    Bitmap _bitmap;
};

class PagePicture : public Picture
{
public:
    explicit PagePicture(PageRef page)
        : _patch(std::make_shared<Patch>(page, Area{0, 0, page->Pixels.Width, page->Pixels.Height}))
    {
        Size = {float(page->Pixels.Width), float(page->Pixels.Height)};
    }
    Packed Pack(float, PictureLook) const override { return {_patch, 1, 0}; }

private:
    PatchRef _patch;
};
}  // namespace

Pictures::Pictures(std::vector<std::filesystem::path> folders)
    : _folders(std::move(folders)), _atlas(std::make_shared<Atlas>())
{}

PictureRef Pictures::Get(const std::string& address)
{
    if (PictureRef found = Find(address)) return found;
    throw std::runtime_error("no picture " + address);
}

PictureRef Pictures::Find(const std::string& address)
{
    auto& known = _known[address];
    if (PictureRef held = known.lock()) return held;

    size_t mark = std::min(address.find('+'), address.size());
    std::string name = address.substr(0, mark);
    bool castsShadow = address.substr(mark) == "+shadow";
    if (!name.empty() && (castsShadow || mark == address.size()))
        for (const auto& folder : _folders)
            for (const char* ending : {".svg", ".webp", ".png"})
            {
                std::filesystem::path file = folder / (name + ending);
                if (!std::filesystem::is_regular_file(file)) continue;
                auto picture = std::make_shared<FilePicture>(_atlas, std::move(file), castsShadow);
                picture->Address = address;
                known = picture;
                return picture;
            }
    _known.erase(address);
    return nullptr;
}

PictureRef Pictures::From(Bitmap bitmap) { return std::make_shared<MemoryPicture>(_atlas, std::move(bitmap)); }
PictureRef Pictures::FromPage(PageRef page) { return std::make_shared<PagePicture>(std::move(page)); }
