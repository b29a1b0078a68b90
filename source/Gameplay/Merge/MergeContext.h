#pragma once
#include "Engine/Scene/Template.h"
#include "Gameplay/Merge/MergeMessages.h"
#include "Gameplay/Merge/MergeParent.h"

class IBankApi;
class ItemsCollectionTest;

// The place of the merge screen where boards stand: {"base": "merge-board/place"}. It also pays the gems that
// NeedMergeItem asks for, so that none is lost while one board gives way to the next.
class MergeContext : public Component
{
public:
    // The board stands, and answers messages, when this returns. Dispose the last one first: that saves it.
    // Fails for an episode that has no board.
    MergeParent& Create(const std::string& episodeId);
    void GrantGems(int count, Vector3 shownAt);  // in pixels
    std::string LooksFolder() const;  // of the pieces and effects that differ from a level's; an A/B test may choose it

    void Created() override;
    void Started() override;
    void Fields(FieldList& f) override;

private:
    void ShowGems(int count, Vector3 shownAt);

    AssetRef<Template> _mergeCore, _toastGiftTemplate;
    Ref<SceneObject> _trailStartTrans;  // new items fly in from here
    std::string _firstEpisode;          // shown without being asked for, as in the gallery
    Ref<ItemsCollectionTest> _itemsCollectionTest;
    Service<IBankApi> _bankApi;
    Service<Topic<NeedMergeItem>> _needMergeItem;
};
