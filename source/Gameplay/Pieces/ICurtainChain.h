#pragma once

// The chain of a piece that collects others: it shakes at a hit and falls off with the last one.
class ICurtainChain
{
public:
    virtual ~ICurtainChain() = default;
    virtual void PlayHit(bool forced) = 0;
    virtual void PlayDestroy() = 0;
};
