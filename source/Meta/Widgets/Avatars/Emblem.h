#pragma once
#include "Engine/Data/Assets.h"
#include "Engine/Data/Fields.h"
#include "Engine/Draw/Pictures/Picture.h"

// A figure on a coloured ground: what avatars, badges and team logos are made of.
struct Emblem
{
    PictureRef Ground, Figure;

    bool operator==(const Emblem&) const = default;
    void Fields(FieldList& f) { f.FIELDS(Ground, Figure); }
};
