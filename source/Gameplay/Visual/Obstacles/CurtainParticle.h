#pragma once
#include "Gameplay/Visual/Obstacles/CurtainView.h"

// The burst of one cell of a curtain: one for the cells at the rod, another for those that hang below them.
class CurtainParticle : public Component
{
public:
    void InstantiateEffect();

    void Fields(FieldList& f) override { f.FIELDS(_curtainView); }
    void Actions(ActionList& a) override { a("InstantiateEffect", &CurtainParticle::InstantiateEffect); }

private:
    Ref<CurtainView> _curtainView;
};
