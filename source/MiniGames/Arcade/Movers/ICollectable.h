#pragma once
struct ICollectable
{
    virtual void Collect() = 0;  // flies to its counter and leaves play

protected:
    ~ICollectable() = default;
};
