#pragma once
#include "Engine/Scene/Template.h"
#include "Gameplay/Merge/MergeMessages.h"
#include "Gameplay/Merge/MergeParent.h"

class AudioPlayer;
class IBankApi;
class ItemsCollectionTest;
class MergeGridData;

// The place of the merge screen where boards stand: {"base": "merge-board/place"}. It also shows the gems that are won
// there, which a board could not while it gives way to the next.
class MergeContext : public Component
{
public:
    // The board stands, and answers messages, when this returns. Dispose the last one first: that saves it.
    // Fails for an episode that has no board.
    MergeParent& Create(const std::string& episodeId);
    void GrantGems(int count, Vector3 shownAt);  // for what the saved boards have given up; in pixels
    void ClearGems();                            // those that still rise: the player has turned the page
    std::string LooksFolder() const;  // of the pieces and effects that differ from a level's; an A/B test may choose it

    void Created() override;
    void Started() override;
    void Fields(FieldList& f) override;

private:
    void ShowGems(int count, Vector3 shownAt);

    AssetRef<Template> _mergeCore, _toastGiftTemplate;
    AssetRef<AudioPlayer> _gemSound;
    Ref<SceneObject> _trailStartTrans;  // new items fly in from here
    std::string _firstEpisode;          // shown without being asked for, as in the gallery
    Ref<ItemsCollectionTest> _itemsCollectionTest;
    std::vector<Ref<SceneObject>> _gems;
    Service<IBankApi> _bankApi;
    Service<MergeGridData> _mergeGridData;
    Service<Topic<NeedMergeItem>> _needMergeItem;
};
