#include "Engine/Draw/DrawList.h"

void DrawList::Clear()
{
    _vertices.clear();
    _corners.clear();
    _calls.clear();
}

void DrawList::Add(const PageRef& page, std::span<const Corner> polygon)
{
    if (polygon.size() < 3) return;
    if (_calls.empty() || _calls.back().Page != page) _calls.push_back({page, _corners.size()});

    float width = 1 / float(page->Pixels.Width), height = 1 / float(page->Pixels.Height);
    int first = int(_vertices.size());
    for (const Corner& corner : polygon)
        _vertices.push_back({corner.Place, corner.Colour, {corner.Texel.X * width, corner.Texel.Y * height}});
    for (int i = 2; i < int(polygon.size()); ++i) _corners.insert(_corners.end(), {first, first + i - 1, first + i});
}

const PageRef& DrawList::PageForWhite(Atlas& atlas) const
{
    return _calls.empty() || !_calls.back().Page->HasWhite ? atlas.AnyPage() : _calls.back().Page;
}

int DrawList::DrawTo(Painter& painter, float height)
{
    for (Vertex& vertex : _vertices) vertex.Place.Y = height - vertex.Place.Y;
    for (size_t i = 0; i < _calls.size(); ++i)
    {
        size_t end = i + 1 < _calls.size() ? _calls[i + 1].First : _corners.size();
        painter.Draw(_calls[i].Page, _vertices, std::span(_corners).subspan(_calls[i].First, end - _calls[i].First));
    }
    return int(_calls.size());
}
