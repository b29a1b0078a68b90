#include "Engine/Interface/Layout.h"
#include "Engine/Data/EnumTable.h"
#include "Engine/Interface/Canvas.h"

namespace
{
float Part(Vector2 v, Direction along) { return along == Direction::Horizontal ? v.X : v.Y; }

// 0 at the left or the top, 1 at the other end.
float Share(Alignment align, Direction along)
{
    const int at = int(align);
    return float(along == Direction::Horizontal ? at % 3 : at / 3) * 0.5f;
}

float MeasureText(Text& text, const Rectangle& at, Direction along)
{
    const Vector2 box = std::exchange(text.Box, along == Direction::Horizontal ? Vector2{} : Vector2{at.Size().X, 0});
    const float needed = std::ceil(Part(text.Measure(), along));
    text.Box = box;
    return needed;
}

// The length that the rectangle's own content needs; negative when unknown.
float Needed(const Rectangle& at, Direction along)
{
    if (auto* group = at.Owner().Find<LayoutGroup>(); group && group->IsActive()) return group->Wanted(along);
    if (auto* text = at.Owner().Find<Text>()) return MeasureText(*text, at, along);
    return -1;
}

float WantedBy(const Rectangle& item, Direction along, bool sharesRoom)
{
    const auto* own = item.Owner().Find<LayoutItem>();
    float wanted = own ? Part(own->Wanted, along) : -1;
    if (wanted < 0) wanted = Needed(item, along);
    if (wanted < 0) wanted = sharesRoom ? 0 : Part(item.Size(), along);
    return own ? std::max(wanted, Part(own->Least, along)) : wanted;
}

// The rectangle that decides about this one's size in the end.
Rectangle& Outermost(Rectangle& from)
{
    Rectangle* at = &from;
    while (Rectangle* parent = at->Parent())
    {
        const auto* group = parent->Owner().Find<LayoutGroup>();
        if (!group || !group->IsActive()) break;
        at = parent;
    }
    return *at;
}
}  // namespace

const NameTable& NamesOf(Direction) { return EnumTable<Direction>(); }
const NameTable& NamesOf(GridCorner) { return EnumTable<GridCorner>(); }

// ---- groups ----

void LayoutGroup::Refresh()
{
    if (!IsActive()) return;
    auto& rectangle = Owner().Get<Rectangle>();
    Owner().In().Get<Layout>().Touch(rectangle);
}

std::vector<Rectangle*> LayoutGroup::Items() const
{
    std::vector<Rectangle*> items;
    items.reserve(Owner().Children().size());
    for (SceneObject* child : Owner().Children())
    {
        if (!child->IsActiveSelf()) continue;
        auto* rectangle = child->Find<Rectangle>();
        const auto* item = child->Find<LayoutItem>();
        if (rectangle && !(item && item->Ignored)) items.push_back(rectangle);
    }
    return items;
}

float LayoutGroup::EdgesAlong(Direction along) const
{
    return along == Direction::Horizontal ? Edges.Left + Edges.Right : Edges.Top + Edges.Bottom;
}

float LayoutGroup::Start(Direction along, float taken) const
{
    const float room = Part(Owner().Get<Rectangle>().Size(), along) - EdgesAlong(along) - taken;
    return (along == Direction::Horizontal ? Edges.Left : Edges.Top) + room * Share(Align, along);
}

void LayoutGroup::Fields(FieldList& f) { f.FIELDS(Edges, Align); }

float StackLayout::Wanted(Direction along) const
{
    const auto items = Items();
    float sum = 0, widest = 0;
    for (const Rectangle* item : items)
    {
        const float wanted = WantedBy(*item, along, along == _axis ? Share : Stretch);
        sum += wanted;
        widest = std::max(widest, wanted);
    }
    const float gaps = items.empty() ? 0 : Spacing * float(items.size() - 1);
    return EdgesAlong(along) + (along == _axis ? sum + gaps : widest);
}

void StackLayout::Arrange(Direction along)
{
    auto items = Items();
    if (items.empty()) return;
    const float inner = Part(Owner().Get<Rectangle>().Size(), along) - EdgesAlong(along);
    if (along != _axis)
    {
        for (Rectangle* item : items)
        {
            const float size = Stretch ? inner : WantedBy(*item, along, false);
            item->Take(along, Start(along, size), size);
        }
        return;
    }

    if (Reversed) std::ranges::reverse(items);
    float taken = Spacing * float(items.size() - 1), shares = 0;
    std::vector<std::pair<float, float>> sizes;  // wanted, and its share of the rest
    for (const Rectangle* item : items)
    {
        const auto* own = item->Owner().Find<LayoutItem>();
        const float share = own && Part(own->Share, along) > 0 ? Part(own->Share, along) : Share ? 1.0f : 0.0f;
        sizes.push_back({WantedBy(*item, along, share > 0), share});
        taken += sizes.back().first;
        shares += share;
    }
    const float rest = shares > 0 ? std::max(0.0f, inner - taken) : 0;
    float at = Start(along, taken + rest);
    for (size_t i = 0; i < items.size(); ++i)
    {
        const float size = sizes[i].first + (shares > 0 ? rest * sizes[i].second / shares : 0);
        items[i]->Take(along, at, size);
        at += size + Spacing;
    }
}

void StackLayout::Fields(FieldList& f)
{
    LayoutGroup::Fields(f);
    f.FIELDS(Spacing, Reversed, Stretch, Share);
}

int GridLayout::ColumnsFor(int items) const
{
    if (Rows > 0) return std::max(1, (items + Rows - 1) / Rows);
    if (Columns > 0) return Columns;
    const float room = Owner().Get<Rectangle>().Size().X - EdgesAlong(Direction::Horizontal) + Spacing.X;
    return std::max(1, int((room + 0.001f) / std::max(1.0f, CellSize.X + Spacing.X)));
}

int GridLayout::RowsFor(int items) const
{
    if (Rows > 0) return Rows;
    const int columns = ColumnsFor(items);
    return (items + columns - 1) / columns;
}

float GridLayout::Wanted(Direction along) const
{
    const int items = int(Items().size());
    const int cells = along == Direction::Horizontal ? ColumnsFor(items) : RowsFor(items);
    const float all = float(cells) * (Part(CellSize, along) + Part(Spacing, along));
    return EdgesAlong(along) + (cells > 0 ? all - Part(Spacing, along) : 0);
}

void GridLayout::Arrange(Direction along)
{
    const auto items = Items();
    const int count = int(items.size());
    if (count == 0) return;
    const int columns = ColumnsFor(count), rows = RowsFor(count);
    const bool byRows = StartAxis == Direction::Horizontal;
    const int line = byRows ? columns : rows;  // cells until the next line begins
    const int shownAcross = std::min(line, count), lines = (count + line - 1) / line;
    const bool isAcross = (along == Direction::Horizontal) == byRows;
    const int cells = isAcross ? shownAcross : lines;

    const float cell = Part(CellSize, along), step = cell + Part(Spacing, along);
    const float start = Start(along, float(cells) * step - Part(Spacing, along));
    const bool fromFarEnd = along == Direction::Horizontal
                                ? StartCorner == GridCorner::UpperRight || StartCorner == GridCorner::LowerRight
                                : StartCorner == GridCorner::LowerLeft || StartCorner == GridCorner::LowerRight;
    for (int i = 0; i < count; ++i)
    {
        const int place = isAcross ? i % line : i / line;
        items[size_t(i)]->Take(along, start + float(fromFarEnd ? cells - 1 - place : place) * step, cell);
    }
}

void GridLayout::Fields(FieldList& f)
{
    LayoutGroup::Fields(f);
    f.FIELDS(CellSize, Spacing, StartCorner, StartAxis, Columns, Rows);
}

void LayoutItem::Refresh()
{
    if (IsActive()) Owner().In().Get<Layout>().Touch(Owner().Get<Rectangle>());
}

void LayoutItem::Fields(FieldList& f) { f.FIELDS(Ignored, Wanted, Least, Share); }

void FitToContent::OnEnabled() { Owner().In().Get<Layout>().Touch(Owner().Get<Rectangle>()); }

void FitToContent::Fields(FieldList& f) { f.FIELDS(Width, Height); }

// ---- running ----

void Rebuild(Rectangle& rectangle)
{
    auto& layout = rectangle.Owner().In().Get<Layout>();
    layout.Touch(rectangle);
    layout.Run();
}

void Rebuild(LayoutGroup* group)
{
    if (group) Rebuild(group->Owner().Get<Rectangle>());
}

Layout::Layout(FrameLoop& loop)
{
    loop.Every(FrameLoop::Hook::Layout, Life(), [this] {
        std::erase_if(_canvases, [](const Ref<Canvas>& canvas) { return !canvas; });
        for (auto& canvas : _canvases)
            if (canvas->IsActive()) canvas->Fit();
        Run();
    });
}

void Layout::Add(Canvas& canvas) { _canvases.emplace_back(canvas); }

void Layout::SetRightToLeft(bool rightToLeft)
{
    if (std::exchange(_isRightToLeft, rightToLeft) == rightToLeft) return;
    for (auto& canvas : _canvases)
        if (canvas && canvas->IsRoot())
            for (Rectangle* rectangle : canvas->Owner().AllInChildren<Rectangle>()) rectangle->FollowDirection();
}

void Layout::Touch(Rectangle& changed) { _touched.emplace_back(changed); }

void Layout::Watch(Text& text, Rectangle& at)
{
    if (at._isWatched) return;
    const bool matters = at.Owner().Find<FitToContent>() || (at.Parent() && at.Parent()->Owner().Find<LayoutGroup>());
    if (!matters) return;
    at._isWatched = true;
    _texts.push_back({at, text, text.Value, text.Size, text.Face.get()});
}

void Layout::LookAtTexts()
{
    std::erase_if(_texts, [](Watched& watched) {
        if (!watched.At) return true;
        const bool isHidden = !watched.Shown || !watched.At->Owner().IsActive();
        if (isHidden) watched.At->_isWatched = false;
        return isHidden;
    });
    for (Watched& watched : _texts)
    {
        const Text& text = *watched.Shown;
        if (watched.Value == text.Value && watched.Size == text.Size && watched.Face == text.Face.get()) continue;
        watched.Value = text.Value;
        watched.Size = text.Size;
        watched.Face = text.Face.get();
        Touch(*watched.At);
    }
}

void Layout::Run()
{
    LookAtTexts();
    constexpr int MostRounds = 16;  // two groups that never agree do not stop the game
    for (int round = 0; round < MostRounds && !_touched.empty(); ++round)
    {
        std::vector<Rectangle*> outermost;
        for (auto& touched : std::exchange(_touched, {}))
            if (touched && touched->Owner().IsActive()) outermost.push_back(&Outermost(*touched));
        std::ranges::sort(outermost);
        outermost.erase(std::ranges::unique(outermost).begin(), outermost.end());
        for (Rectangle* at : outermost)
        {
            Arrange(*at, Direction::Horizontal);  // heights of texts depend on their widths
            Arrange(*at, Direction::Vertical);
        }
    }
    _touched.clear();
}

void Layout::Arrange(Rectangle& rectangle, Direction along)
{
    const auto* fit = rectangle.Owner().Find<FitToContent>();
    if (fit && fit->IsActive() && (along == Direction::Horizontal ? fit->Width : fit->Height))
        if (const float needed = Needed(rectangle, along); needed >= 0) rectangle.TakeSize(along, needed);

    auto* group = rectangle.Owner().Find<LayoutGroup>();
    if (!group || !group->IsActive()) return;
    group->Arrange(along);
    for (SceneObject* child : rectangle.Owner().Children())
        if (auto* inner = child->Find<Rectangle>(); inner && child->IsActive()) Arrange(*inner, along);
}
