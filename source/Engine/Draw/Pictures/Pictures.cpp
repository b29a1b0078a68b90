#include "Engine/Draw/Pictures/Pictures.h"
#include "Engine/Draw/Pictures/FilePicture.h"

namespace
{
class MemoryPicture : public PackedPicture
{
public:
    MemoryPicture(std::shared_ptr<Atlas> atlas, Bitmap bitmap)
        : PackedPicture(std::move(atlas)), _bitmap(std::make_shared<const Bitmap>(std::move(bitmap)))
    {
        Size = {float(_bitmap->Width), float(_bitmap->Height)};
    }

private:
    float Largest() const override { return 1; }
    Source Drawing() const override
    {
        return [bitmap = _bitmap](int width, int height) { return bitmap->Scaled(width, height); };
    }
    std::shared_ptr<const Bitmap> _bitmap;
};

class PagePicture : public Picture
{
public:
    explicit PagePicture(PageRef page)
        : _patch(std::make_shared<Patch>(page, PixelArea{0, 0, page->Pixels.Width, page->Pixels.Height}))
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
    if (const auto known = _known->find(address); known != _known->end()) return known->second.lock();

    size_t mark = std::min(address.find('+'), address.size());
    std::string name = address.substr(0, mark);
    bool hasContour = address.substr(mark) == "+contour";
    bool castsShadow = hasContour || address.substr(mark) == "+shadow";
    if (!name.empty() && (castsShadow || mark == address.size()))
        for (const auto& folder : _folders)
            for (const char* ending : {".svg", ".webp", ".png"})
            {
                std::filesystem::path file = folder / (name + ending);
                if (!HasFile(file)) continue;
                const auto leave = [known = _known](const FilePicture* picture) {
                    known->erase(picture->Address);
                    delete picture;
                };
                const std::shared_ptr<FilePicture> picture(
                    new FilePicture(_atlas, std::move(file), castsShadow, hasContour), leave);
                picture->Address = address;
                _known->emplace(address, picture);
                return picture;
            }
    return nullptr;
}

// A dialog names dozens of pictures at once: each folder is read once, not every file asked for.
bool Pictures::HasFile(const std::filesystem::path& file)
{
    const auto [folder, isNew] = _files.try_emplace(file.parent_path());
    if (isNew) Read(folder->first, folder->second);
    return std::ranges::binary_search(folder->second.InOrder, file.filename().string());
}

void Pictures::Read(const std::filesystem::path& folder, Listing& into)
{
    std::error_code missing;
    for (const auto& entry : std::filesystem::directory_iterator(folder, missing))
        into.Names += entry.path().filename().string() + '/';  // which no name holds
    into.Names.shrink_to_fit();
    for (std::string_view rest = into.Names; !rest.empty(); rest.remove_prefix(into.InOrder.back().size() + 1))
        into.InOrder.push_back(rest.substr(0, rest.find('/')));
    into.InOrder.shrink_to_fit();
    std::ranges::sort(into.InOrder);
}

PictureRef Pictures::From(Bitmap bitmap) { return std::make_shared<MemoryPicture>(_atlas, std::move(bitmap)); }
PictureRef Pictures::FromPage(PageRef page) { return std::make_shared<PagePicture>(std::move(page)); }

void Pictures::ReleaseUnseen()
{
    for (const auto& [address, known] : *_known)
        if (const PictureRef picture = known.lock()) picture->ReleaseUnseen();
    _atlas->SavePages();
}
