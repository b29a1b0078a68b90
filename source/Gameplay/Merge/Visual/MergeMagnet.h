#pragma once
#include "Gameplay/Merge/MergeMessages.h"
#include "Gameplay/Merge/MergeSettings.h"
#include "Gameplay/Merge/Visual/MergeGridView.h"

class CustomEffectFactory;

// While the magnet is on, it pulls one item after the other onto its twin. A service of the board.
class MergeMagnet : public Object
{
public:
    MergeMagnet(MergeGridView& view, CustomEffectFactory& effects, const MergeSettings& settings,
        Topic<NeedAutoMergeUpdate>& needUpdate, Topic<UpdateAutoMergeAvailableInGrid>& needAvailability,
        Topic<AutoMergeAvailableInGrid>& available);

    void IsMagnetAvailable() const;  // publishes the answer

private:
    struct Pair
    {
        PieceViewHandle Pulled, Target;
    };
    std::optional<Pair> GetIdenticalPiece(bool mayMove) const;
    Task<> AutoMerge();
    Task<> PlayMagnetAnimation(Pair pair);
    Task<> Pull(Pair pair);

    Ref<MergeGridView> _view;
    CustomEffectFactory& _effects;
    const MergeSettings& _settings;
    Topic<AutoMergeAvailableInGrid>& _available;
    bool _autoMergeActive = false;
    Task<> _loop;
    std::unordered_set<Core::PieceInstanceId> _refused;  // alike, but without a recipe: tried only once
};
