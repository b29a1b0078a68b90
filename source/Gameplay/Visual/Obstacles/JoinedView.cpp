#include "Gameplay/Visual/Obstacles/JoinedView.h"
#include "Engine/Data/Assets.h"

namespace
{
constexpr int TopHash = 0, DownHash = 10000, LeftHash = 0, RightHash = 1000;
constexpr double FadeTime = 0.16;  // seconds

struct Way
{
    int Hash;
    Vector2Int To;
};
constexpr Way Ways[]{{TopHash + LeftHash, {-1, -1}}, {TopHash + RightHash, {1, -1}}, {DownHash + LeftHash, {-1, 1}},
    {DownHash + RightHash, {1, 1}}};
}  // namespace

const NameTable& NamesOf(ShelfPart)
{
    using enum ShelfPart;
    static const NameTable names{{"TopLeftCorner", TopLeftCorner}, {"TopLeftCrossCorner", TopLeftCrossCorner},
        {"TopLeftBridgeHorizontal", TopLeftBridgeHorizontal}, {"TopLeftBridgeVertical", TopLeftBridgeVertical},
        {"TopLeftCornerReverse", TopLeftCornerReverse}, {"TopLeftFill", TopLeftFill},
        {"TopRightCorner", TopRightCorner}, {"TopRightCrossCorner", TopRightCrossCorner},
        {"TopRightBridgeHorizontal", TopRightBridgeHorizontal}, {"TopRightBridgeVertical", TopRightBridgeVertical},
        {"TopRightCornerReverse", TopRightCornerReverse}, {"TopRightFill", TopRightFill},
        {"DownLeftCorner", DownLeftCorner}, {"DownLeftCrossCorner", DownLeftCrossCorner},
        {"DownLeftBridgeHorizontal", DownLeftBridgeHorizontal}, {"DownLeftBridgeVertical", DownLeftBridgeVertical},
        {"DownLeftCornerReverse", DownLeftCornerReverse}, {"DownLeftFill", DownLeftFill},
        {"DownRightCorner", DownRightCorner}, {"DownRightCrossCorner", DownRightCrossCorner},
        {"DownRightBridgeHorizontal", DownRightBridgeHorizontal}, {"DownRightBridgeVertical", DownRightBridgeVertical},
        {"DownRightCornerReverse", DownRightCornerReverse}, {"DownRightFill", DownRightFill}};
    return names;
}

void JoinedView::Fields(FieldList& f)
{
    Renderer::Fields(f);
    f.FIELDS(_partDic, _isClear, _cellSize);
}

void JoinedView::SetParts(const std::function<bool(Vector2Int)>& isNeighbor)
{
    for (size_t i = 0; i < 4; ++i)
    {
        auto [hash, to] = Ways[i];
        bool vertical = isNeighbor({0, to.Y}), horizontal = isNeighbor({to.X, 0});
        bool diagonal = vertical == horizontal && isNeighbor(to);
        SetPart(_quarters[i], hash + vertical * 100 + horizontal * 10 + diagonal);
    }
}

void JoinedView::SetPart(Quarter& quarter, int hash)
{
    if (quarter.Last == hash) return;
    PictureRef part = Find(hash);
    if (!part) return Log::Error("Cant Find Part with Hash: {0}", hash);
    if (quarter.Last >= 0) quarter.Changed = Owner().Loop().Time();
    quarter.Last = hash;
    quarter.Before = std::exchange(quarter.Now, part);
}

PictureRef JoinedView::Find(int hash) const
{
    auto found = _partDic.find(ShelfPart(hash));
    if (found == _partDic.end()) found = _partDic.find(ShelfPart(hash - hash / RightHash % 10 * RightHash));
    return found == _partDic.end() ? nullptr : found->second;
}

void JoinedView::Forget() { _quarters = {}; }

void JoinedView::Draw(Brush& brush)
{
    const Placement place = brush.Place(), mirrored{place.Right * -1, place.Up, place.Place};
    const Colour tint = brush.Tint;
    const double now = Owner().Loop().Time();
    const float half = _cellSize / 2;
    for (size_t i = 0; i < 4; ++i)
    {
        const Quarter& quarter = _quarters[i];
        if (!quarter.Now) continue;
        // Tiled pictures end sharply: no seam is seen between them.
        auto show = [&](const Picture& part, float opacity) {
            brush.Tint = tint.WithAlpha(tint.A * opacity);
            brush.Show(part, {{-half, i < 2 ? 0 : -half}, {0, i < 2 ? half : 0}},
                {.Mode = DrawMode::Tiled, .BorderScale = half / part.Size.X});
        };
        brush.PutAt(i % 2 ? mirrored : place);
        float shown = quarter.Changed < 0 ? 1 : std::min(1.f, float((now - quarter.Changed) / FadeTime));
        show(*quarter.Now, _isClear ? shown : 1);
        if (shown < 1) show(*quarter.Before, 1 - shown);
    }
    brush.Tint = tint;
    brush.PutAt(place);
}
