#pragma once
#include "Engine/Base/Cancel.h"
#include <vector>

class TouchHold;

// The overlay that covers the game while a scene loads, and can hold back every touch.
class ILoadingPanel
{
public:
    virtual ~ILoadingPanel() = default;
    virtual bool IsActive() const = 0;
    bool IsRCBlocked() const;  // the newest hold that stands is a TouchBlock

private:
    friend class TouchHold;
    virtual void ActivateRCBlock() = 0;
    virtual void DeactivateRCBlock() = 0;
    void Follow();

    std::vector<const TouchHold*> _touchHolds;  // in the order in which they were taken
};

// What TouchBlock and TouchPass share. It stands for as long as it lives, whatever others take and let go meanwhile.
class TouchHold
{
public:
    TouchHold(const TouchHold&) = delete;

protected:
    TouchHold(ILoadingPanel* panel, bool blocks, const CancelToken& until);  // without a panel it does nothing
    ~TouchHold() { LetGo(); }

private:
    friend class ILoadingPanel;
    void LetGo();

    ILoadingPanel* _panel;
    bool _blocks;
    CancelLink _end;
};

// Holds back every touch:
//
//     const TouchBlock block(_loading);
//
// A component that keeps one as a member gives it Life(): its memory may be needed for longer.
class TouchBlock : public TouchHold
{
public:
    explicit TouchBlock(ILoadingPanel* panel, const CancelToken& until = {}) : TouchHold(panel, true, until) {}
};

// Lets touches through to something that the player must answer while a longer sequence holds them back.
class TouchPass : public TouchHold
{
public:
    explicit TouchPass(ILoadingPanel* panel, const CancelToken& until = {}) : TouchHold(panel, false, until) {}
};
