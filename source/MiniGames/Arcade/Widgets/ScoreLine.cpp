#include "MiniGames/Arcade/Widgets/ScoreLine.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Motion/Tween.h"

void ScoreLine::Show(int score)
{
    _score = score;
    _plate->SetActive(true);
    _label->SetText(_texts->GetText(_textKey, score));
    _pop.Complete();
    _pop = Punch(Owner(), Property::Scale, {0.14f, 0.14f}, 0.25, 4);
}

void ScoreLine::Fields(FieldList& f) { f.FIELDS(_textKey, _plate, _label); }
