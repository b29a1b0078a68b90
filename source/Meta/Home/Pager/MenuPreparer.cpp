#include "Meta/Home/Pager/MenuPreparer.h"

#include "Common/Look/Theme.h"
#include "Engine/Data/Assets.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Interface/Canvas.h"
#include "Engine/Tasks/Waits.h"

void MenuPreparer::Init(Assets& assets, Screen& screen)
{
    _assets = &assets;
    _screen = &screen;
}

Task<> MenuPreparer::Prepare()
{
    constexpr double UntilHomeStands = 0.6;  // seconds
    co_await Delay(UntilHomeStands, Life());
    if (!_screen->IsDrawn()) co_return;

    const float scale = Canvas::ScaleOn(_screen->Size());
    for (const std::string& address : _dialogs)
    {
        _held.push_back(_assets->Load<Template>(address));
        ExpectThemed(*_screen, *_assets, _held.back()->Root(), scale);
        co_await NextFrame(Life());
    }
    for (const Ref<SceneObject>& page : _pages)
    {
        // A page stands in pixels already; it is only brought into sight.
        _screen->Expect(*page, {{1, 0}, {0, 1}, {_screen->Size().X / 2 - page->Position().X, 0}});
        co_await NextFrame(Life());
    }
}
