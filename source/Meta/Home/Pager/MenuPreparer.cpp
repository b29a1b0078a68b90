#include "Meta/Home/Pager/MenuPreparer.h"

#include "Common/Look/Theme.h"
#include "Engine/Data/Assets.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Interface/Canvas.h"
#include "Engine/Tasks/Waits.h"

#include <algorithm>

Task<> MenuPreparer::Prepare()
{
    // The loading page still covers the first frames. Some dialogs open as soon as it goes: they come first.
    constexpr double UntilHomeStands = 0.6;  // seconds
    if (!_screen->IsDrawn()) co_return;
    const double homeStands = Owner().Loop().Time() + UntilHomeStands;
    for (const std::string& address : _dialogs)
    {
        co_await CheapFrame(Life());
        _held.push_back(_assets->Load<Template>(address));
    }

    // Their pictures must not delay those of the home page.
    co_await Delay(std::max(0.0, homeStands - Owner().Loop().Time()), Life());
    const float scale = Canvas::ScaleOn(_screen->Size());
    for (const auto& dialog : _held)
    {
        co_await CheapFrame(Life());
        ExpectThemed(*_screen, *_assets, dialog->Root(), scale);
    }
    for (const Ref<SceneObject>& page : _pages)
    {
        co_await CheapFrame(Life());
        // A page stands in pixels already; it is only brought into sight.
        _screen->Expect(*page, {{1, 0}, {0, 1}, {_screen->Size().X / 2 - page->Position().X, 0}});
    }
}
