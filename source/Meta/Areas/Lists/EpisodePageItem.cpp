#include "Meta/Areas/Lists/EpisodePageItem.h"

#include "Common/Menu/DialogFlows.h"
#include "Common/Progress/Area.h"
#include "Common/Progress/AreasCollection.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Meta/Areas/Character/EpisodeCharAnim.h"
#include "Meta/Areas/Lists/EpisodeProgress.h"

void EpisodePageItem::SetItemDataInternal()
{
    _episodeCharAnim->OnEpisodeChanged({.Index = _no, .EpisodeId = _areaId});
    const Area* episode = _areasCollection->Item(_no);
    if (!episode) return;

    _txtAreaNo->SetText(_dynamicTexts->GetText("EpisodeNo", _no + 1));
    _txtAreaName->SetText(_dynamicTexts->GetText(AreaNameKey(_areaId)));
    _progress->Show(_no);
    ShowScene(episode->AreaPageBG, episode->AreaPageLockBG);
}

Task<> EpisodePageItem::BtnViewAreaClicked()
{
    if (Ref<EpisodeDialog> dialog = co_await _episodeDialogFac->Create({_areaId})) co_await WaitUntilGone(*dialog);
}

void EpisodePageItem::Fields(FieldList& f)
{
    RoadCard::Fields(f);
    f.FIELDS(_progress, _episodeCharAnim);
}
