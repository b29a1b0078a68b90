#pragma once
#include "Engine/Base/Object.h"
#include "Engine/Tasks/Task.h"
#include <functional>

// Saves once for everything that a frame has changed, before the frame is drawn: what the player has seen is on the
// disk. When the disk refuses, it tries again every two seconds until the disk takes it.
class FrameSaver : public Object
{
public:
    explicit FrameSaver(std::function<bool()> save) : _save(std::move(save)) {}  // which answers whether it succeeded

    Task<> SaveSoon();  // ends when this frame's attempt has been made
    Task<> Saving() const { return _saving; }
    void SaveNow();  // what is still to be saved
    bool HasFailed() const { return _hasFailed; }
    bool IsAllSaved() const { return !_isWanted; }

private:
    Task<> SaveBeforeDrawing();
    Task<> Retry();

    std::function<bool()> _save;
    Task<> _saving, _retrying;
    bool _isWanted = false, _hasFailed = false;
};
