#pragma once

// What a service may derive from; its scope finds these by itself.
struct IStart
{
    virtual void Start() = 0;

protected:
    ~IStart() = default;
};  // once, when the whole scope is composed
struct ITick
{
    virtual void Tick() = 0;

protected:
    ~ITick() = default;
};  // every frame
struct IDispose
{
    virtual void Dispose() = 0;

protected:
    ~IDispose() = default;
};  // once, when the scope ends
