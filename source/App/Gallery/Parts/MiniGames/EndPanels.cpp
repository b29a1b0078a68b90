#include "App/Gallery/Parts/MiniGames/EndPanels.h"
#include "Engine/Interface/Group.h"

static void ShowEndPanel(const Component& panel, bool isShown)
{
    auto& group = panel.Owner().Get<Group>();
    group.Opacity = isShown ? 1 : 0;
    group.Interactable = group.BlocksPointer = isShown;
}

void WinPanel::Started() { ShowEndPanel(*this, false); }
void WinPanel::OnWin() { ShowEndPanel(*this, true); }

void LostPanel::Started() { ShowEndPanel(*this, false); }

void LostPanel::OnLost(std::function<void()> retry)
{
    _retry = std::move(retry);
    ShowEndPanel(*this, true);
}

void LostPanel::OnRetry()
{
    ShowEndPanel(*this, false);
    if (const auto retry = _retry) retry();  // a copy: the new run may be lost at once
}
