#include "Common/Scenes/ILoadingPanel.h"

bool ILoadingPanel::IsRCBlocked() const { return !_touchHolds.empty() && _touchHolds.back()->_blocks; }

void ILoadingPanel::Follow() { IsRCBlocked() ? ActivateRCBlock() : DeactivateRCBlock(); }

TouchHold::TouchHold(ILoadingPanel* panel, bool blocks, const CancelToken& until) : _panel(panel), _blocks(blocks)
{
    if (!_panel) return;
    _panel->_touchHolds.push_back(this);
    _panel->Follow();
    _end.Start(until, [this] { LetGo(); });
}

void TouchHold::LetGo()
{
    ILoadingPanel* panel = std::exchange(_panel, nullptr);
    if (!panel) return;
    std::erase(panel->_touchHolds, this);
    panel->Follow();
}
