#pragma once
#include "Meta/Areas/Lists/EpisodeDialog.h"
#include "Meta/Areas/Lists/RoadCard.h"

class AreasCollection;
class DynamicTexts;
class EpisodeCharAnim;

// The card of an episode, with its character and the player's progress.
class EpisodePageItem : public RoadCard
{
public:
    void Fields(FieldList& f) override;

private:
    void SetItemDataInternal() override;
    Task<> BtnViewAreaClicked() override;

    Ref<EpisodeProgress> _progress;
    Ref<EpisodeCharAnim> _episodeCharAnim;

    Service<AreasCollection> _areasCollection;
    Service<DynamicTexts> _dynamicTexts;
    Service<EpisodeDialog::Factory> _episodeDialogFac;
};
