#pragma once

// The overlay that covers the game while a scene loads, and can hold back every touch.
class ILoadingPanel
{
public:
    virtual ~ILoadingPanel() = default;
    virtual bool IsActive() const = 0;
    virtual void ActivateRCBlock() = 0;
    virtual void DeactivateRCBlock() = 0;
};
