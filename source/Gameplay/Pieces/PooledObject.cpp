#include "Gameplay/Pieces/PooledObject.h"
#include "Engine/Interface/Group.h"
#include "Engine/Interface/Image.h"
#include "Engine/Interface/Shadow.h"

void PooledObject::Init(SceneObject& object)
{
    _parts.push_back(
        {object, object.LocalPosition(), object.LocalScale(), object.LocalRotation(), object.IsActiveSelf()});
    for (auto& component : object.Components())
    {
        if (auto* timeline = dynamic_cast<Timeline*>(component.get())) _timelines.push_back(*timeline);
        if (auto* group = dynamic_cast<Group*>(component.get())) _opacities.emplace_back(*group, group->Opacity);
        auto* renderer = dynamic_cast<Renderer*>(component.get());
        if (!renderer) continue;
        _looks.push_back({*renderer, renderer->Layer, renderer->Order, renderer->Tint, renderer->Glow, renderer->Grey,
            renderer->IsEnabled()});
        if (auto* sprite = dynamic_cast<Sprite*>(renderer)) _pictures.push_back({*sprite, sprite->Shown, sprite->Size});
        if (auto* image = dynamic_cast<Image*>(renderer)) _images.push_back({*image, image->Shown, image->Filled});
        if (auto* shadow = dynamic_cast<Shadow*>(renderer)) _shadowDistances.emplace_back(*shadow, shadow->Distance);
        if (auto* figure = dynamic_cast<Skeleton*>(renderer)) _figures.push_back(*figure);
    }
    for (SceneObject* child : object.Children()) Init(*child);
}

void PooledObject::Reset()
{
    for (auto& timeline : _timelines)
        if (timeline) timeline->Stop();
    for (Part& part : _parts)
    {
        if (!part.Object) continue;
        part.Object->SetLocalScale(part.Scale);
        part.Object->SetLocalRotation(part.Turn);
        if (&part == &_parts.front()) continue;
        part.Object->SetLocalPosition(part.Place);
        part.Object->SetActive(part.IsActive);
    }
    for (Look& look : _looks)
    {
        if (!look.Of) continue;
        look.Of->Layer = look.Layer;
        look.Of->Order = look.Order;
        look.Of->Tint = look.Tint;
        look.Of->Glow = look.Glow;
        look.Of->Grey = look.Grey;
        look.Of->SetEnabled(look.IsEnabled);
    }
    for (Shown& shown : _pictures)
    {
        if (!shown.Of) continue;
        shown.Of->Shown = shown.Picture;
        shown.Of->Size = shown.Size;
    }
    ResetInterface();
    for (auto& figure : _figures)
    {
        if (!figure) continue;
        figure->Reset();
        figure->Created();  // begins with its first clip again
    }
}

void PooledObject::ResetInterface()
{
    for (ImageState& image : _images)
    {
        if (!image.Of) continue;
        image.Of->Shown = image.Picture;
        image.Of->Filled = image.Filled;
    }
    for (auto& [group, opacity] : _opacities)
        if (group) group->Opacity = opacity;
    for (auto& [shadow, distance] : _shadowDistances)
        if (shadow) shadow->Distance = distance;
}
