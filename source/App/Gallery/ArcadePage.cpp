#include "App/Gallery/ArcadePage.h"
#include "App/Gallery/Parts/MiniGames/EndPanels.h"
#include "Engine/Interface/Button.h"

void ArcadePage::Created()
{
    _btnWin->AddListener([this] { _winPanel->OnWin(); }, Life());
    _btnLose->AddListener(
        [this] {
            _btnLose->Owner().SetActive(false);
            _lostPanel->OnLost([this] { _btnLose->Owner().SetActive(true); });
        },
        Life());
    _btnRetry->AddListener([this] { _lostPanel->OnRetry(); }, Life());
}

void ArcadePage::Fields(FieldList& f) { f.FIELDS(_btnWin, _btnLose, _btnRetry, _winPanel, _lostPanel); }
