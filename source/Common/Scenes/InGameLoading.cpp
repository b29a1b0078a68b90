#include "Common/Scenes/InGameLoading.h"

void InGameLoading::OnEnabled()
{
    if (_charData.empty()) return;
    const CharData& shown = _charData[_counter++ % _charData.size()];
    _txtCharName->SetText(_dynamicTexts->GetText(shown.Name));
    _imgChar->Shown = shown.Sprite;
}

void InGameLoading::Fields(FieldList& f) { f.FIELDS(_txtCharName, _imgChar, _charData, _anim); }
