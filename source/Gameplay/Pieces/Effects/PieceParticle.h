#pragma once
#include "Gameplay/Pieces/Effects/EffectType.h"
#include "Gameplay/Pieces/PieceView.h"

// Lets an effect appear where it stands: called by the timelines of its piece, or with another place.
class PieceParticle : public Component
{
public:
    void InstantiateEffect() { InstantiateEffect(Owner().Position()); }
    void InstantiateEffect(Vector3 place);

    void Created() override { _pieceView = Owner().FindInParents<PieceView>(); }
    void Fields(FieldList& f) override { f.FIELDS(id); }
    void Actions(ActionList& a) override;

private:
    EffectType id{};
    Ref<PieceView> _pieceView;
};
