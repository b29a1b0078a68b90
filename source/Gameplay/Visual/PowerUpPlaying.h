#pragma once
#include "Engine/Services/Service.h"
#include "Engine/Tasks/FrameLoop.h"

// Whether a power-up is being shown: no second one may be used then. Forgotten after 5 s, should nobody take it back.
class PowerUpPlaying
{
public:
    void Set(bool playing)
    {
        _playing = playing;
        if (playing) _playTime = _loop->Time();
    }
    explicit operator bool() const { return _playing && _loop->Time() - _playTime <= 5; }

private:
    Service<const FrameLoop> _loop;
    bool _playing = false;
    double _playTime = 0;  // game seconds
};
