#include "Meta/Areas/Lists/EpisodeProgress.h"

#include "Common/Progress/AreaLogic.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Slider.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Meta/Areas/EpisodeRoad.h"

void EpisodeProgress::Show(int episode)
{
    const LevelRange levels = LevelsOfEpisode(*_areaLogic->TasksEventDef(), episode);
    const int won = (*_userWallet)[BankId::Level];
    _progressSlider->Set(levels.Progress(won));
    _txtProgress->SetText(std::to_string(levels.Percent(won)) + "%");
}

void EpisodeProgress::Fields(FieldList& f) { f.FIELDS(_progressSlider, _txtProgress); }
