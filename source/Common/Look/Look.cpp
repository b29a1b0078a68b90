#include "Common/Look/Look.h"
#include "Common/Look/AutoKill.h"
#include "Common/Look/DistantScene.h"
#include "Common/Look/IdleMotions.h"
#include "Common/Look/Panorama.h"
#include "Common/Look/SlideIn.h"
#include "Common/Look/Theme.h"
#include "Common/Text/Language.h"
#include "Engine/Interface/Layout.h"
#include "Engine/Scene/ComponentTypes.h"

void AddLookComponents(ComponentTypes& types)
{
    types.Add<Theme>();
    types.Add<Themed>();
    types.Add<Pulse>();
    types.Add<Breathe>();
    types.Add<Spin>();
    types.Add<Sway>();
    types.Add<Drift>();
    types.Add<Bob>();
    types.Add<SlideIn>();
    types.Add<Panorama>();
    types.Add<DistantScene>();
    types.Add<AutoKill>();
}

void MirrorWithLanguage(Scope& project)
{
    auto& layout = project.Get<Layout>();
    auto& language = project.Get<Language>();
    layout.SetRightToLeft(language.IsRightToLeft());
    language.Changed.Subscribe(
        layout.Life(), [&](const LanguageChanged&) { layout.SetRightToLeft(language.IsRightToLeft()); });
}
