#include "Engine/Draw/Draw.h"
#include "Engine/Data/Assets.h"
#include "Engine/Draw/Fonts.h"
#include "Engine/Draw/Line.h"
#include "Engine/Draw/Particles.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Draw/Sprite.h"
#include "Engine/Draw/Text.h"
#include "Engine/Draw/Trail.h"

void AddDrawing(Scope& project, const std::filesystem::path& packages)
{
    auto& assets = project.Get<Assets>();
    const std::filesystem::path own = project.Get<Files>().Packaged();
    auto& pictures =
        project.Add<Pictures>(std::vector{own / "pictures", own, packages / "@lobehub/fluent-emoji-3d/assets"});
    // Players write their names in any script.
    const std::string debian = "/usr/share/fonts/truetype/", google = packages / "@expo-google-fonts";
    const std::vector<FontFile> text{{packages / "vazirmatn/fonts/ttf/Vazirmatn-*.ttf"},
        {debian + "roboto/unhinted/RobotoTTF/Roboto-*.ttf"}, {debian + "dejavu/DejaVuSans-Bold.ttf"},
        {debian + "droid/DroidSansFallbackFull.ttf"}};
    const std::vector<FontFile> display{{google + "/lilita-one/400Regular/LilitaOne_400Regular.ttf"},
        {google + "/lalezar/Lalezar_400Regular.ttf", 1.3f}};
    auto& fonts = project.Add<Fonts>(pictures, text, display);
    assets.ReadWith<Picture>([&pictures](const std::string& address) { return pictures.Get(address); });
    assets.ReadWith<Font>([&fonts, &assets](const std::string& address) {
        const std::string other = "fonts/" + address;  // another name for a weight
        return fonts.Get(assets.Has(other) ? assets.ReadJson(other).AsText() : address);
    });

    std::vector<std::string> layers;
    const Json list = assets.ReadJson("layers");
    for (const Json& layer : list.Items()) layers.push_back(layer.AsText());
    project.Add<Screen>(project.Loop(), project.Get<SceneTree>(), pictures, std::move(layers));
}

void AddDrawingComponents(ComponentTypes& types)
{
    types.Add<Sprite>();
    types.Add<Text>();
    types.Add<Line>();
    types.Add<Trail>();
    types.Add<Particles>();
    types.Add<Mask>();
    types.Add<Camera>();
}
