#pragma once

// What a service may derive from; its scope finds these by itself.
struct IStart
{
    virtual void Start() = 0;  // once, when the whole scope is composed

protected:
    ~IStart() = default;
};

struct ITick
{
    virtual void Tick() = 0;  // every frame

protected:
    ~ITick() = default;
};

struct IDispose
{
    virtual void Dispose() = 0;  // once, when the scope ends

protected:
    ~IDispose() = default;
};
