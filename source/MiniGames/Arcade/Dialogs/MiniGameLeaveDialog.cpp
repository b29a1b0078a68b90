#include "MiniGames/Arcade/Dialogs/MiniGameLeaveDialog.h"

void MiniGameLeaveDialog::Created()
{
    AnimatedDialog::Created();
    _btnStay->AddListener([this] { _chosen = Choice::Stay; }, Life());
    _btnLeave->AddListener([this] { _chosen = Choice::Leave; }, Life());
}

void MiniGameLeaveDialog::Fields(FieldList& f) { f.FIELDS(_btnStay, _btnLeave); }
