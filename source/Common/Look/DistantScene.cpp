#include "Common/Look/DistantScene.h"
#include "Common/Look/Panorama.h"
#include "Engine/Draw/Pictures/PackedPicture.h"
#include "Engine/Draw/Pictures/Pictures.h"
#include "Engine/Draw/SoftPainter.h"
#include "Engine/Interface/Image.h"
#include <array>

namespace
{
// What is seen, in units of the scene: in any window its landmark then rises above the board, and its ground lies
// below.
constexpr float Lowest = 350, SeenHeight = 1500;
constexpr float Blur = 7;
constexpr float Texels = 0.25f;  // for a unit

// A picture of the scene, in units from the upper left of what is seen.
struct Layer
{
    PackedPicture::Source Drawing;
    Vector2 Size;
    std::array<Vertex, 4> Corners;

    Layer(const Image& image, const Transform& scene, Vector2 seen);
    bool IsIn(Vector2 seen) const;
    void Draw(SoftPainter& painter, float scale) const;
};

Layer::Layer(const Image& image, const Transform& scene, Vector2 seen)
    : Drawing(dynamic_cast<const PackedPicture&>(*image.Shown).Drawing()), Size(image.WholePicture().Size())
{
    const Bounds at = image.LocalExtent(), whole = image.WholePicture();
    const Vector2 corners[] = {at.Min, {at.Max.X, at.Min.Y}, at.Max, {at.Min.X, at.Max.Y}};
    for (size_t i = 0; i < Corners.size(); ++i)
    {
        const Vector2 place = scene.Undo(image.Owner().World().Apply(corners[i]));
        const float right = (corners[i].X - whole.Min.X) / Size.X, down = (whole.Max.Y - corners[i].Y) / Size.Y;
        Corners[i] = {{seen.X / 2 + place.X, Lowest + seen.Y - place.Y}, Pack(image.Tint),
            {image.FlipX ? 1 - right : right, down}};
    }
}

bool Layer::IsIn(Vector2 seen) const
{
    Bounds around{Corners[0].Place, Corners[0].Place};
    for (const Vertex& corner : Corners) around = around.With({corner.Place, corner.Place});
    return around.Touches({{}, seen});
}

void Layer::Draw(SoftPainter& painter, float scale) const
{
    const auto page = std::make_shared<Page>(0, 0);
    page->Pixels = Drawing(std::max(1, int(Size.X * scale)), std::max(1, int(Size.Y * scale)));
    auto corners = Corners;
    for (Vertex& corner : corners) corner.Place = corner.Place * scale;
    painter.Draw(page, corners, std::array{0, 1, 2, 0, 2, 3});
}

class Painting : public PackedPicture
{
public:
    Painting(std::shared_ptr<Atlas> atlas, Vector2 size, std::vector<Layer> layers)
        : PackedPicture(std::move(atlas)), _layers(std::make_shared<const std::vector<Layer>>(std::move(layers)))
    {
        Size = size;
    }

    Source Drawing() const override
    {
        return [layers = _layers, units = Size.Y](int width, int height) {
            const float scale = float(height) / units;
            SoftPainter painter(width, height);
            for (const Layer& layer : *layers) layer.Draw(painter, scale);
            Bitmap painted = painter.Read(), soft = painted;
            soft.Blur(Blur * scale);
            painted.Draw(soft, 0, 0);  // it fades towards its edges
            return painted;
        };
    }

private:
    float Largest() const override { return Texels; }

    std::shared_ptr<const std::vector<Layer>> _layers;
};
}  // namespace

void DistantScene::Show(const AddressableLoader& scene)
{
    if (scene.Path() != _scene.Path()) _paintedFor = {};
    _scene = scene;
}

void DistantScene::LateUpdate()
{
    const Vector2 window = Owner().Get<Rectangle>().Size();
    if (_scene.IsValid() && !(std::exchange(_paintedFor, window) == window)) _next = Painted(window);
    if (!_next) return;
    PictureRef& shown = Owner().Get<Image>().Shown;  // it stays until the next one is made
    if (!shown || _next->Pack(Texels, PictureLook::Plain).Pixels) shown = std::exchange(_next, nullptr);
}

PictureRef DistantScene::Painted(Vector2 window) const
{
    const Vector2 seen = window * (SeenHeight / window.Y);
    SceneObject& scene = *_scene.InstantiateAsset(Owner().In(), Owner());
    for (Panorama* strip : scene.AllInChildren<Panorama>()) strip->LateUpdate();
    std::vector<Layer> layers;
    for (const Image* image : scene.AllInChildren<Image>())
        if (image->IsActive() && image->Shown) layers.emplace_back(*image, scene.World(), seen);
    std::erase_if(layers, [seen](const Layer& layer) { return !layer.IsIn(seen); });
    scene.DestroyNow();
    return std::make_shared<Painting>(_pictures->Shared(), seen, std::move(layers));
}
