#pragma once
#include "Common/Dialogs/AnimatedUI.h"

class AreasCollection;
class DynamicTexts;
class EpisodeProgress;
class Scrivo;
class TabController;

// The progress of one episode over its two collections: merge items and areas. It is opened with the episode's id,
// which every component inside may take over: `std::string _episodeId = Given();`.
class EpisodeDialog : public AnimatedUIAsync<std::string, EpisodeDialog>
{
public:
    void Created() override;
    void Started() override;
    void Fields(FieldList& f) override;

private:
    Ref<TabController> _tabController;
    Ref<Button> _btnMerge, _btnPhotos;
    Ref<EpisodeProgress> _progress;
    Ref<Scrivo> _txtName;

    std::string _episodeId = Given();
    Service<AreasCollection> _areasCollection;
    Service<DynamicTexts> _dynamicTexts;
};
