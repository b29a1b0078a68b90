#include "Meta/Areas/Lists/AreaDialog.h"

#include "Common/Progress/Area.h"
#include "Common/Progress/AreasCollection.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Meta/Areas/EpisodeRoad.h"
#include "Meta/Areas/SceneView.h"

void AreaDialog::LoadArea(const std::string& episodeId, const std::string& missionId)
{
    const Area* episode = _areasCollection->Item(episodeId);
    const AreaBGData* pictures = episode ? episode->FindPictures(missionId) : nullptr;
    if (!pictures || !pictures->AreaPageBG.IsValid()) return;

    _imgBG->Show(pictures->AreaPageBG);
    _txtName->SetText(_dynamicTexts->GetText(AreaNameKey(missionId)));
    _imgPanel->SetActive(true);
    _loadingPanel->SetActive(false);
}

void AreaDialog::Fields(FieldList& f) { f.FIELDS(_imgBG, _txtName, _imgPanel, _loadingPanel); }
