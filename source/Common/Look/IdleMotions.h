#pragma once
#include "Engine/Scene/Scene.h"

// What keeps a screen alive at rest. Each moves its own object while it is enabled and then puts it back.
class IdleMotion : public Component
{
public:
    void OnEnabled() override { _time = 0; }
    void Update() override;
    void OnDisabled() override { Show(0); }
    void Fields(FieldList& f) override { f("Seconds", _seconds)("Amount", _amount); }

protected:
    IdleMotion(float seconds, float amount) : _seconds(seconds), _amount(amount) {}
    virtual float Wave(float round) const;          // from 0 at the start of a round; usually to 1, to -1 and back
    virtual void Change(float from, float to) = 0;  // by the difference only, so that others may move the object too

private:
    void Show(float value);

    float _seconds;  // of one round
    float _amount;
    float _time = 0, _shown = 0;
};

// Swells by a share of its size, then rests: the one thing to tap next.
class Pulse : public IdleMotion
{
public:
    Pulse() : IdleMotion(1.5f, 0.05f) {}

private:
    float Wave(float round) const override;
    void Change(float from, float to) override;
};

// Grows taller and thinner by a share of its size. A figure has its pivot at its feet.
class Breathe : public IdleMotion
{
public:
    Breathe() : IdleMotion(2.8f, 0.018f) {}

private:
    void Change(float from, float to) override;
};

// Turns round and round, by degrees: rays and halos.
class Spin : public IdleMotion
{
public:
    Spin() : IdleMotion(30, -360) {}

private:
    float Wave(float round) const override { return round; }
    void Change(float from, float to) override;
};

// Rocks to both sides, by degrees: lanterns and flowers.
class Sway : public IdleMotion
{
public:
    Sway() : IdleMotion(3.2f, 4) {}

private:
    void Change(float from, float to) override;
};

// Floats to both sides, by units: clouds.
class Drift : public IdleMotion
{
public:
    Drift() : IdleMotion(22, 45) {}

private:
    void Change(float from, float to) override;
};

// Floats up and down, by units: prizes and pointing hands.
class Bob : public IdleMotion
{
public:
    Bob() : IdleMotion(2.2f, 8) {}

private:
    void Change(float from, float to) override;
};
