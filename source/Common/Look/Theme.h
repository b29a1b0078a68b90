#pragma once
#include "Engine/Data/Assets.h"
#include "Engine/Draw/Renderer.h"

class Screen;

// The tones of one feature's colour, from assets/kit/palettes.
struct Palette
{
    Colour Light, Main, Dark;
    void Fields(FieldList& f) { f.FIELDS(Light, Main, Dark); }
};

// The name of one. A template that names a palette which does not exist cannot be loaded.
struct PaletteName
{
    std::string Text;
};
template <> struct FieldRules<PaletteName>
{
    static void Read(PaletteName& to, const Json& json, Reading& reading, FieldRule)
    {
        to.Text = json.AsText();
        if (reading.Sources && !reading.Sources->Has("kit/palettes/" + to.Text))
            reading.Fail("there is no palette " + to.Text);
    }
    static void Write(const PaletteName& name, JsonWriter& writer, FieldRule) { writer.Text(name.Text); }
    static void Copy(PaletteName& to, const PaletteName& from, const Copying&) { to = from; }
};

// Gives a colour of the kit to every Themed part at and below its object, down to the next theme.
class Theme : public Component
{
public:
    const std::string& Name() const { return _name.Text; }
    void Select(std::string name);  // "teal"

    void Fields(FieldList& f) override { f("Colour", _name); }

private:
    PaletteName _name{"orange"};
};

// An image or a text that takes its colour from the theme around it. Without one it stays as it was authored.
class Themed : public Component
{
public:
    enum class Tone : uint8_t { None, Light, Main, Dark };

    void Apply() { Apply(*_assets); }
    void Apply(Assets& assets);  // also inside a template

    void OnEnabled() override { Apply(); }
    void Fields(FieldList& f) override { f("Picture", _picture)("Tint", _tint)("Outline", _outline); }

private:
    std::string _picture;  // an address without the colour's name: "kit/banner-"
    Tone _tint = Tone::None, _outline = Tone::None;
    Service<Assets> _assets;
};

const NameTable& NamesOf(Themed::Tone);

// Screen::Expect for a template or a hidden object, whose parts first take the colours that they will be shown in.
// The scale turns its units into pixels.
void ExpectThemed(Screen& screen, Assets& assets, const SceneObject& root, float scale);
