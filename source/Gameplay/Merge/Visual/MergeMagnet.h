#pragma once
#include "Engine/Services/Service.h"
#include "Gameplay/Merge/MergeMessages.h"
#include "Gameplay/Merge/MergeSettings.h"
#include "Gameplay/Merge/Visual/MergeGridView.h"

class CustomEffectFactory;

// While the magnet is on, it pulls one item after the other onto its twin. A service of the board.
class MergeMagnet : public Object
{
public:
    explicit MergeMagnet(MergeGridView& view);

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
    Service<CustomEffectFactory> _effects;
    Service<const MergeSettings> _settings;
    Service<Topic<NeedAutoMergeUpdate>> _needUpdate;
    Service<Topic<UpdateAutoMergeAvailableInGrid>> _needAvailability;
    Service<Topic<AutoMergeAvailableInGrid>> _available;
    bool _autoMergeActive = false;
    Task<> _loop;
    std::unordered_set<Core::PieceInstanceId> _refused;  // alike, but without a recipe: tried only once
};
