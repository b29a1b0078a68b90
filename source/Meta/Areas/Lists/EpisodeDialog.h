#pragma once
#include "Common/Dialogs/AnimatedUI.h"

class AreasCollection;
class DynamicTexts;
class EpisodeProgress;
class Scrivo;
class TabController;

// The progress of one episode over its two collections: merge items and areas. Every component inside may take over
// what it is opened with: `const EpisodeDialog::Params _opened = Given();`.
class EpisodeDialog : public AnimatedUIAsync<EpisodeDialog>
{
public:
    struct Params
    {
        std::string EpisodeId;
    };

    void Created() override;
    void Started() override;
    void Fields(FieldList& f) override;

private:
    Ref<TabController> _tabController;
    Ref<Button> _btnMerge, _btnPhotos;
    Ref<EpisodeProgress> _progress;
    Ref<Scrivo> _txtName;

    const Params _params = Given();
    Service<AreasCollection> _areasCollection;
    Service<DynamicTexts> _dynamicTexts;
};
