#include "MiniGames/Arcade/Widgets/ScoreLine.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Motion/Tween.h"

void ScoreLine::Show(int score)
{
    Owner().Get<Scrivo>().SetText(_texts->GetText("MiniGameScore", score));
    _pop.Complete();
    _pop = Punch(Owner(), Property::Scale, {0.14f, 0.14f}, 0.25, 4);
}
