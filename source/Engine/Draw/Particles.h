#pragma once
#include "Engine/Data/Random.h"
#include "Engine/Draw/Brush.h"

struct Span
{
    float Least = 0, Most = 0;  // each particle gets a value between them
    void Fields(auto& f) { f("Least", Least)("Most", Most); }
};

// Many small pictures that fly from their object. Plays whenever it is shown, unless told to wait for Play.
class Particles : public Renderer
{
public:
    std::vector<PictureRef> Pictures;  // one of them each
    int Burst = 20;                    // at once, when it begins
    float Rate = 0;                    // and so many a second
    float Duration = 1;                // of giving out, in seconds
    bool Loops = false, PlaysWhenShown = true;
    Span Life{0.4f, 0.8f};               // seconds
    Span Speed{2, 4};                    // units a second
    float Direction = 90, Spread = 360;  // degrees, counted from the right
    float Radius = 0;                    // they start within this circle
    float Gravity = 0, Drag = 0;         // units a second², part of the speed lost a second
    Span Size{0.2f, 0.4f};
    float EndSize = 1;            // times the size, at the end of a life
    Span Turn{0, 0};              // degrees a second; they start turned at random when it is not 0
    std::vector<Colour> Colours;  // each particle picks one; empty: white
    float FadeFrom = 0.5f;        // part of a life after which they fade
    bool Additive = false;        // light on light
    bool Follows = false;         // they move with their object

    void Play();
    void Stop() { _plays = false; }  // those that fly end their life
    bool IsPlaying() const { return _plays || !_flying.empty(); }

    void OnEnabled() override;
    void LateUpdate() override;
    void Draw(Brush& brush) override;
    void Expect(Brush& brush) override;
    void Fields(FieldList& f) override;

private:
    struct Particle
    {
        Vector2 Place, Speed;
        float Age, Life, Size, Angle, Turn;
        uint16_t Picture, Colour;
    };
    void Emit();
    float Between(const Span& span) { return _random->Next(span.Least, span.Most); }

    std::vector<Particle> _flying;
    bool _plays = false;
    float _time = 0, _due = 0;
    Service<Random> _random;
};
