#pragma once
#include "Engine/Tasks/Loop.h"
#include "Gameplay/Pieces/PieceView.h"

namespace Core
{
class LevelData;
struct NewPieceChildData;
}  // namespace Core

// Puts a counter on a curtain's sign. The counter belongs to the HUD, which a board can do without.
class ICurtainCounters
{
public:
    virtual ~ICurtainCounters() = default;
    virtual void AddCounter(SceneObject& sign) = 0;
};

// The chain on which a curtain's sign hangs: it swings when collected pieces arrive and breaks with the last one.
class CurtainChainView : public Component
{
public:
    void PlayHit(bool force);  // unforced, not while the last swing lasts
    void PlayDestroy();        // the chain falls on its own: it outlasts the curtain

    void Created() override;
    void Fields(FieldList& f) override;
    void Actions(ActionList& a) override { a("PlayDestroy", &CurtainChainView::PlayDestroy); }

private:
    Task<> SetChainView();
    const Core::NewPieceChildData* FindCurtainData() const;
    void SetSlotColor(const std::string& slot) { _chainSkeleton->At(slot).Tint = _color; }

    Ref<Skeleton> _chainSkeleton;
    Ref<SceneObject> _chainTrans, _sign;  // both count from the curtain's upper left corner
    Colour _color;
    std::vector<std::string> _chainAnims, _chainDestroyAnims;  // for curtains of up to 3 rows, up to 5, and so on
    float _xOffsetPerCol = 1;                                  // units a cell
    float _hitAnimTime = 2.5f;                                 // seconds

    OptionalService<const Core::LevelData> _levelData;
    OptionalService<ICurtainCounters> _counters;

    Ref<PieceView> _pieceView;
    size_t _animIndex = 0;
    double _lastPlayTime = 0;
    bool _destroyed = false;
};
