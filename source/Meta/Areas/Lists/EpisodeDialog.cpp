#include "Meta/Areas/Lists/EpisodeDialog.h"

#include "Common/Controls/TabController.h"
#include "Common/Progress/AreasCollection.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Meta/Areas/EpisodeRoad.h"
#include "Meta/Areas/Lists/EpisodeProgress.h"

constexpr std::string_view MergeTab = "Merge", PhotosTab = "Photos";

void EpisodeDialog::Created()
{
    AnimatedDialog::Created();
    _btnMerge->AddListener([this] { _tabController->ActivateItem(MergeTab); }, Life());
    _btnPhotos->AddListener([this] { _tabController->ActivateItem(PhotosTab); }, Life());
}

void EpisodeDialog::Started()
{
    _tabController->ActivateItem(MergeTab);
    _txtName->SetText(_dynamicTexts->GetText(AreaNameKey(_params.EpisodeId)));
    _progress->Show(_areasCollection->GetIndexOf(_params.EpisodeId));
}

void EpisodeDialog::Fields(FieldList& f) { f.FIELDS(_tabController, _btnMerge, _btnPhotos, _progress, _txtName); }
