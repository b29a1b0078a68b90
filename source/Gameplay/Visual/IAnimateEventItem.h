#pragma once
#include "Engine/Draw/Pictures/Picture.h"
#include "Engine/Tasks/Task.h"

// The icon that shows where a piece went that the running event collects.
class IAnimateEventItem
{
public:
    virtual ~IAnimateEventItem() = default;
    virtual Task<> Play(Vector3 from, PictureRef icon, int count) = 0;
    virtual void Dispose() = 0;  // back to its pool
};

class IAnimateEventItemFactory
{
public:
    virtual ~IAnimateEventItemFactory() = default;
    virtual IAnimateEventItem& Create() = 0;
};
