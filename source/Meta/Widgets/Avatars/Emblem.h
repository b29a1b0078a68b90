#pragma once

#include "Engine/Base/Ref.h"
#include "Engine/Data/Assets.h"
#include "Engine/Draw/Picture.h"
#include "Engine/Scene/Component.h"

class Image;

// A figure on a coloured ground: what avatars, badges and team logos are made of.
struct Emblem
{
    PictureRef Ground, Figure;

    bool operator==(const Emblem&) const = default;
    void Fields(FieldList& f) { f("Ground", Ground)("Figure", Figure); }
};

class EmblemView : public Component
{
public:
    void Show(const Emblem& emblem);

    void Fields(FieldList& f) override;

private:
    Ref<Image> _ground, _figure;
};
