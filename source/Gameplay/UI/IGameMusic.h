#pragma once

// The loop under a level.
class IGameMusic
{
public:
    virtual ~IGameMusic() = default;
    virtual void Stop() = 0;
};
