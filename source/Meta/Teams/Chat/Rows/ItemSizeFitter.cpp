#include "Meta/Teams/Chat/Rows/ItemSizeFitter.h"

#include "Engine/Base/Vector.h"
#include "Engine/Data/Fields.h"
#include "Engine/Draw/Text.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/Scene/SceneObject.h"

void ItemSizeFitter::FitSize()
{
    constexpr float Slack = 2;  // so that rounding breaks no line
    auto measure = [this](float width) {
        const Vector2 box = std::exchange(_observed->Box, Vector2{width, 0});
        const Vector2 size = _observed->Measure();
        _observed->Box = box;
        return size;
    };
    const auto& room = _observed->Owner().Get<Rectangle>();
    const float padding = _bubble->Size().X - room.Size().X;
    const Vector2 needed = measure(_maxWidth - padding - Slack) + Vector2{Slack, Slack};

    auto& row = Owner().Get<Rectangle>();
    if (needed.X > room.Size().X) _bubble->SetWidth(needed.X + padding);
    if (needed.Y > room.Size().Y) row.SetHeight(row.Size().Y + needed.Y - room.Size().Y);
}

void ItemSizeFitter::Fields(FieldList& f) { f.FIELDS(_observed, _bubble, _maxWidth); }
