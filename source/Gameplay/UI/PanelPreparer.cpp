#include "Gameplay/UI/PanelPreparer.h"
#include "Common/Look/Theme.h"
#include "Engine/Data/Assets.h"
#include "Engine/Interface/Canvas.h"

Task<> PanelPreparer::Prepare()
{
    if (!_screen || !_screen->IsDrawn()) co_return;
    for (const std::string& address : _addresses)
    {
        co_await CheapFrame(Life());
        _held.push_back(_assets->Load<Template>(address));
        const float scale = Canvas::ScaleOn(_screen->Size());
        ExpectThemed(*_screen, *_assets, _held.back()->Root(), scale);
    }
}
