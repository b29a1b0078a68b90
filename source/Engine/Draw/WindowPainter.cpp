#include "Engine/Draw/WindowPainter.h"
#include "Engine/Draw/SoftPainter.h"
#include <SDL.h>
#include <stdexcept>
#include <utility>

namespace
{
class CardPainter : public Painter
{
public:
    explicit CardPainter(SDL_Renderer* renderer) : _renderer(renderer) {}
    ~CardPainter() override { SDL_DestroyRenderer(_renderer); }  // frees the renderer's textures too

    // Colours are multiplied by their opacity already. What has none is added: one mode for all.
    static SDL_BlendMode Blending()
    {
        return SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA,
            SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
    }

    int Width() const override { return Size().first; }
    int Height() const override { return Size().second; }
    bool KeepsPages() const override { return true; }

    void Begin(PageRef target, const Colour& clear) override
    {
        FreeUnused();
        SDL_SetRenderTarget(_renderer, target ? TextureOf(target) : nullptr);
        uint32_t colour = Pack(clear);
        SDL_SetRenderDrawColor(
            _renderer, uint8_t(colour), uint8_t(colour >> 8), uint8_t(colour >> 16), uint8_t(colour >> 24));
        SDL_RenderClear(_renderer);
    }
    void Draw(const PageRef& page, std::span<const Vertex> vertices, std::span<const int> corners) override
    {
        const Vertex& first = vertices[0];
        SDL_RenderGeometryRaw(_renderer, TextureOf(page), &first.Place.X, sizeof(Vertex),
            reinterpret_cast<const SDL_Color*>(&first.Colour), sizeof(Vertex), &first.Texel.X, sizeof(Vertex),
            int(vertices.size()), corners.data(), int(corners.size()), sizeof(int));
    }
    void Upload(const PageRef& page) override { TextureOf(page); }
    Bitmap Read() override
    {
        auto [width, height] = Size();
        Bitmap pixels(width, height);
        SDL_RenderReadPixels(_renderer, nullptr, SDL_PIXELFORMAT_RGBA32, pixels.Pixels.data(), width * 4);
        return pixels;
    }
    void Show() override { SDL_RenderPresent(_renderer); }

private:
    struct Held
    {
        std::weak_ptr<Page> Of;
        SDL_Texture* Texture;
    };

    std::pair<int, int> Size() const
    {
        int width = 0, height = 0;
        SDL_GetRendererOutputSize(_renderer, &width, &height);
        return {width, height};
    }
    SDL_Texture* TextureOf(const PageRef& page)
    {
        const auto known = std::ranges::find_if(
            _held, [&](const Held& one) { return !one.Of.owner_before(page) && !page.owner_before(one.Of); });
        SDL_Texture* texture = known == _held.end() ? NewTexture(page) : known->Texture;
        for (PageUpdate& update : std::exchange(page->Updates, {}))
        {
            if (update.From) Copy(TextureOf(update.From), update.Part, texture, update.Place);
            else Write(texture, update);
            if (page->Discard) page->Discard(std::move(update.Pixels));
        }
        return texture;
    }
    SDL_Texture* NewTexture(const PageRef& page)
    {
        SDL_Texture* texture = SDL_CreateTexture(_renderer, SDL_PIXELFORMAT_RGBA32,
            page->IsFinal ? SDL_TEXTUREACCESS_STATIC : SDL_TEXTUREACCESS_TARGET, page->Pixels.Width,
            page->Pixels.Height);
        if (!texture) throw std::runtime_error(SDL_GetError());
        SDL_SetTextureBlendMode(texture, Blending());
        SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
        _held.push_back({page, texture});
        return texture;
    }
    static SDL_Rect RectOf(const PixelArea& area) { return {area.X, area.Y, area.Width, area.Height}; }
    void Write(SDL_Texture* texture, const PageUpdate& update)
    {
        if (update.Compact) update.Compact->ExpandInto(_expanded);
        const Bitmap& pixels = update.Compact ? _expanded : update.Pixels;
        const SDL_Rect place = RectOf(update.Place);
        SDL_UpdateTexture(texture, &place, pixels.Pixels.data(), pixels.Width * 4);
    }
    // Within the card, in the middle of a frame too.
    void Copy(SDL_Texture* from, const PixelArea& part, SDL_Texture* to, const PixelArea& place)
    {
        SDL_Texture* target = SDL_GetRenderTarget(_renderer);
        const SDL_Rect source = RectOf(part), destination = RectOf(place);
        SDL_SetRenderTarget(_renderer, to);
        SDL_SetTextureBlendMode(from, SDL_BLENDMODE_NONE);
        SDL_RenderCopy(_renderer, from, &source, &destination);
        SDL_SetTextureBlendMode(from, Blending());
        SDL_SetRenderTarget(_renderer, target);
    }
    void FreeUnused()
    {
        std::erase_if(_held, [](const Held& held) {
            if (!held.Of.expired()) return false;
            SDL_DestroyTexture(held.Texture);
            return true;
        });
    }

    SDL_Renderer* _renderer;
    std::vector<Held> _held;
    Bitmap _expanded;  // the latest
};

// For screens without a graphics card that can do this: the picture is drawn here and copied into the window.
class CopyingPainter : public Painter
{
public:
    explicit CopyingPainter(SDL_Renderer* renderer) : _renderer(renderer), _soft(Size().first, Size().second) {}
    ~CopyingPainter() override { SDL_DestroyRenderer(_renderer); }

    int Width() const override { return Size().first; }
    int Height() const override { return Size().second; }
    void Begin(PageRef target, const Colour& clear) override
    {
        auto [width, height] = Size();
        if (!target && (width != _soft.Width() || height != _soft.Height()))
        {
            _soft = SoftPainter(width, height);
            if (_copy) SDL_DestroyTexture(std::exchange(_copy, nullptr));
        }
        _soft.Begin(std::move(target), clear);
    }
    void Draw(const PageRef& page, std::span<const Vertex> vertices, std::span<const int> corners) override
    {
        _soft.Draw(page, vertices, corners);
    }
    Bitmap Read() override { return _soft.Read(); }
    void Show() override
    {
        if (!_copy)
            _copy = SDL_CreateTexture(
                _renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STREAMING, _soft.Width(), _soft.Height());
        SDL_UpdateTexture(_copy, nullptr, _soft.Pixels().Pixels.data(), _soft.Width() * 4);
        SDL_RenderCopy(_renderer, _copy, nullptr, nullptr);
        SDL_RenderPresent(_renderer);
    }

private:
    std::pair<int, int> Size() const
    {
        int width = 0, height = 0;
        SDL_GetRendererOutputSize(_renderer, &width, &height);
        return {std::max(1, width), std::max(1, height)};
    }
    SDL_Renderer* _renderer;
    SoftPainter _soft;
    SDL_Texture* _copy = nullptr;
};
}  // namespace

std::unique_ptr<Painter> PainterFor(SDL_Window* window)
{
    SDL_Renderer* renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_PRESENTVSYNC);
    if (!renderer) renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_SOFTWARE);
    if (!renderer) throw std::runtime_error(SDL_GetError());

    SDL_Texture* trial = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, 4, 4);
    bool blends =
        trial && SDL_RenderTargetSupported(renderer) && SDL_SetTextureBlendMode(trial, CardPainter::Blending()) == 0;
    if (trial) SDL_DestroyTexture(trial);
    if (blends) return std::make_unique<CardPainter>(renderer);
    return std::make_unique<CopyingPainter>(renderer);
}
