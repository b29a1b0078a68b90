#include "Common/Controls/Accordion.h"
#include "Engine/Interface/Canvas.h"

void Accordion::Expand(int element) { _expanded = element; }

void Accordion::SetElementSize(float collapsed, float expanded)
{
    _collapsedSize = collapsed;
    _expandedSize = expanded;
    _sizes.clear();  // new sizes hold at once
}

void Accordion::PointerClick(PointerEvent& event)
{
    int element = 0;
    for (SceneObject* child : Owner().Children())
    {
        auto* rectangle = child->Find<Rectangle>();
        if (rectangle && child->IsActive() && rectangle->Inside().Contains(ToInside(*child, event.Position)))
        {
            Expand(element);
            if (Selected) Selected(element);
            return;
        }
        ++element;
    }
}

void Accordion::LateUpdate()
{
    const auto& children = Owner().Children();
    const bool isNew = _sizes.size() != children.size();
    _sizes.resize(children.size());
    const auto step = float(Owner().Loop().RealDelta() / std::max(0.01f, _time)) * (_expandedSize - _collapsedSize);
    const Vector2 around = Owner().Get<Rectangle>().Size();  // elements are as thick as the row
    float at = 0;
    for (size_t i = 0; i < children.size(); ++i)
    {
        const float wanted = int(i) == _expanded ? _expandedSize : _collapsedSize;
        float& size = _sizes[i];
        size = isNew ? wanted : size + std::clamp(wanted - size, -std::abs(step), std::abs(step));
        if (auto* rectangle = children[i]->Find<Rectangle>())
        {
            rectangle->Take(ExpandVertical ? Direction::Vertical : Direction::Horizontal, at, size);
            if (ExpandVertical) rectangle->Take(Direction::Horizontal, 0, around.X);
            else rectangle->Take(Direction::Vertical, 0, around.Y);
        }
        at += size;
    }
}

void Accordion::Fields(FieldList& f) { f.FIELDS(ExpandVertical, _time); }
