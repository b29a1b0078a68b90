#pragma once
#include "Meta/Merge/Dialogs/MergeItemDialog.h"

class BaseBoard;
class EggItem;
class FlightTargets;
class MergeActionPopUp;
class MergeClaims;
class MergeGridData;
class MergePrizes;
class RowSnap;
class Toast;
struct Area;
struct MergeEggUnlocked;

// The chain of the shown episode, above its board. It celebrates an item that is merged for the first time and lets the
// player claim its prize, then or later.
class EggStrip : public Component
{
public:
    void SetEpisode(const Area* episode);  // none hides the strip
    void ShowPopUp(int index);
    void Rest() { _episode = nullptr; }  // while the screen closes: what is merged now keeps its prize waiting

    void Created() override;
    void Fields(FieldList& f) override;

private:
    EggItem& SlotAt(int index) const;
    void Refresh();
    void ShowLatestItem();
    Task<> Celebrate(MergeEggUnlocked unlocked);
    std::function<void()> ClaimActionFor(const std::string& itemId);
    void ShowClaimed(const std::string& itemId);

    Ref<RowSnap> _hss;
    Ref<BaseBoard> _slots;
    Ref<MergeActionPopUp> _popUp;

    Service<MergeGridData> _mergeGridData;
    Service<MergePrizes> _prizes;
    Service<MergeClaims> _claims;
    Service<Toast> _toast;
    Service<const FlightTargets> _flights;
    Service<MergeItemDialog::Factory> _itemFactory;
    Service<Topic<MergeEggUnlocked>> _eggUnlocked;

    const Area* _episode = nullptr;
    Ref<MergeItemDialog> _itemDialog;
};
