#pragma once
#include "Engine/Scene/Scene.h"
#include "Engine/Services/Topic.h"

// The course of a side-scrolling run, for all that scrolls. It stands on the game's root, above its listeners.
class FlappyEvents : public Component
{
public:
    struct Signal
    {};
    Topic<Signal> OnStartAction;  // of the first run only
    Topic<float> OnSpeedUp;       // the new speed factor; also at the start of every run
    Topic<Signal> OnLostAction, OnRetryAction;

    static FlappyEvents& Above(const Component& listener)
    {
        if (auto* events = listener.Owner().FindInParents<FlappyEvents>()) return *events;
        throw std::logic_error(listener.Owner().Name + " has no FlappyEvents above it");
    }
};
