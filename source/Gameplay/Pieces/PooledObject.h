#pragma once
#include "Engine/Draw/Sprite.h"
#include "Engine/Motion/Skeleton.h"
#include "Engine/Motion/Timeline.h"

class Group;
class Image;
class Shadow;

// How an object and all below it looked when it was made, so that whoever takes it from its pool finds it like a new
// one, whatever timelines, tweens and handlers did to it.
class PooledObject
{
public:
    void Init(SceneObject& object);  // remembers
    void Reset();                    // where the object itself stands, and whether it is shown, is its pool's matter

private:
    struct Part
    {
        Ref<SceneObject> Object;
        Vector3 Place, Scale;
        float Turn;
        bool IsActive;
    };
    struct Look
    {
        Ref<Renderer> Of;
        std::string Layer;
        int Order;
        Colour Tint, Glow;
        bool Grey, IsEnabled;
    };
    struct Shown
    {
        Ref<Sprite> Of;
        PictureRef Picture;
        Vector2 Size;
    };
    struct ImageState
    {
        Ref<Image> Of;
        PictureRef Picture;
        float Filled;
    };
    void ResetInterface();

    std::vector<Part> _parts;  // the object itself first
    std::vector<Look> _looks;
    std::vector<Shown> _pictures;
    std::vector<ImageState> _images;
    std::vector<std::pair<Ref<Group>, float>> _opacities;
    std::vector<std::pair<Ref<Shadow>, Vector2>> _shadowDistances;
    std::vector<Ref<Skeleton>> _figures;
    std::vector<Ref<Timeline>> _timelines;
};
