#include "Common/Look/Theme.h"
#include "Engine/Data/EnumTable.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Draw/Text.h"
#include "Engine/Interface/Image.h"

const NameTable& NamesOf(Themed::Tone) { return EnumTable<Themed::Tone>(); }

void Theme::Select(std::string name)
{
    _name.Text = std::move(name);
    for (Themed* part : Owner().AllInChildren<Themed>())
        if (part->IsActive()) part->Apply();
}

void Themed::Apply(Assets& assets)
{
    const Theme* theme = Owner().FindInParents<Theme>();
    if (!theme) return;
    const auto palette = assets.Load<Palette>("kit/palettes/" + theme->Name());
    auto paint = [&](Colour& colour, Tone tone) {
        if (tone == Tone::None) return;
        colour = (tone == Tone::Light  ? palette->Light
                  : tone == Tone::Main ? palette->Main
                                       : palette->Dark)
                     .WithAlpha(colour.A);
    };
    if (auto* image = Owner().Find<Image>())
    {
        if (!_picture.empty()) image->Shown = assets.Load<Picture>(_picture + theme->Name());
        paint(image->Tint, _tint);
    }
    if (auto* text = Owner().Find<Text>())
    {
        paint(text->Tint, _tint);
        paint(text->Outline, _outline);
    }
}

void ExpectThemed(Screen& screen, Assets& assets, const SceneObject& root, float scale)
{
    for (Themed* part : root.AllInChildren<Themed>()) part->Apply(assets);
    screen.Expect(root, {{scale, 0}, {0, scale}, {}});
}
