#include "Engine/Draw/Particles.h"
#include "Engine/Data/Assets.h"

void Particles::OnEnabled()
{
    _flying.clear();
    _plays = false;
    if (PlaysWhenShown) Play();
}

void Particles::Play()
{
    _plays = true;
    _time = _due = 0;
    for (int i = 0; i < Burst; ++i) Emit();
}

void Particles::Emit()
{
    float angle = Radians(Direction + Spread * (_random->Unit() - 0.5f));
    float from = Radians(360 * _random->Unit()), out = Radius * std::sqrt(_random->Unit());
    Particle particle{};
    particle.Speed = Vector2{std::cos(angle), std::sin(angle)} * Between(Speed);
    particle.Place = Vector2{std::cos(from), std::sin(from)} * out;
    particle.Life = std::max(0.01f, Between(Life));
    particle.Size = Between(Size);
    particle.Turn = Between(Turn);
    particle.Angle = particle.Turn != 0 ? _random->Unit() * 360 : 0;
    particle.Picture = uint16_t(_random->Next(0, int(Pictures.size())));
    particle.Colour = uint16_t(_random->Next(0, int(Colours.size())));
    if (!Follows)
    {
        const Transform& world = Owner().World();
        Vector2 origin = world.Place;
        particle.Place = world.Apply(particle.Place);
        particle.Speed = Vector2(world.Apply(particle.Speed)) - origin;
        particle.Size *= Placement::Of(world).Scale();
    }
    _flying.push_back(particle);
}

void Particles::LateUpdate()
{
    float delta = float(Owner().Loop().Delta());
    for (Particle& particle : _flying)
    {
        particle.Age += delta;
        particle.Speed.Y -= Gravity * delta;
        particle.Speed *= std::max(0.0f, 1 - Drag * delta);
        particle.Place += particle.Speed * delta;
        particle.Angle += particle.Turn * delta;
    }
    std::erase_if(_flying, [](const Particle& particle) { return particle.Age >= particle.Life; });

    if (!_plays) return;
    _time += delta;
    for (_due += Rate * delta; _due >= 1; --_due) Emit();
    if (_time < Duration) return;
    if (Loops) Play();
    else _plays = false;
}

void Particles::Draw(Brush& brush)
{
    if (Pictures.empty()) return;
    Placement object = brush.Place();
    if (!Follows)
    {
        // The particles fly in the world, so their object's own place is taken out of the transform to the screen.
        Placement own = Placement::Of(Owner().World());
        Vector2 origin = own.Undo({});
        object = object.After({own.Undo({1, 0}) - origin, own.Undo({0, 1}) - origin, origin});
    }
    Colour tint = brush.Tint;
    for (const Particle& particle : _flying)
    {
        const PictureRef& picture = Pictures[particle.Picture];
        if (!picture) continue;
        float part = particle.Age / particle.Life, size = particle.Size * (1 + (EndSize - 1) * part);
        float fade = FadeFrom < 1 ? std::clamp((1 - part) / (1 - FadeFrom), 0.0f, 1.0f) : 1;
        Colour colour = tint * (Colours.empty() ? White : Colours[particle.Colour]);
        float angle = Radians(particle.Angle), cos = std::cos(angle) * size, sin = std::sin(angle) * size;
        brush.PutAt(object.After({{cos, sin}, {-sin, cos}, particle.Place}));
        brush.Tint = colour.WithAlpha(colour.A * fade);
        brush.Show(*picture, Bounds::Around({}, picture->Size / std::max(picture->Size.X, picture->Size.Y)),
            {.Additive = Additive});
    }
}

void Particles::Expect(Brush& brush)
{
    for (const PictureRef& picture : Pictures)
        if (picture)
            brush.Show(*picture,
                Bounds::Around({}, picture->Size * (Size.Most / std::max(picture->Size.X, picture->Size.Y))),
                {.Additive = true});
}

void Particles::Fields(FieldList& f)
{
    Renderer::Fields(f);
    f.FIELDS(Burst, Rate, Duration, Loops, PlaysWhenShown, Life, Speed, Direction, Spread, Radius, Gravity, Drag, Size,
        EndSize, Turn, FadeFrom, Additive, Follows);
    f("Pictures", Pictures, Replace)("Colours", Colours, Replace);
}
