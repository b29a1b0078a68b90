#pragma once
#include <utility>

// The overlay that covers the game while a scene loads, and can hold back every touch.
class ILoadingPanel
{
public:
    virtual ~ILoadingPanel() = default;
    virtual bool IsActive() const = 0;
    virtual void ActivateRCBlock() = 0;
    virtual void DeactivateRCBlock() = 0;
    virtual bool IsRCBlocked() const { return false; }
};

// Holds back every touch for as long as it lives.
class TouchBlock
{
public:
    explicit TouchBlock(ILoadingPanel* panel) : _panel(panel)
    {
        if (_panel) _panel->ActivateRCBlock();
    }
    TouchBlock(TouchBlock&& o) noexcept : _panel(std::exchange(o._panel, nullptr)) {}
    ~TouchBlock()
    {
        if (_panel) _panel->DeactivateRCBlock();
    }

private:
    ILoadingPanel* _panel;
};
