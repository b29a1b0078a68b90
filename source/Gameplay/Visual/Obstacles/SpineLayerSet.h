#pragma once
#include "Engine/Draw/Renderer.h"
#include "Engine/Scene/Scene.h"

// Lets a timeline lift a figure over its neighbours. The pool puts it back.
class SpineLayerSet : public Component
{
public:
    void SetLayer(const std::string& layer) { _renderer->Layer = layer; }
    void SetOrder(int order) { _renderer->Order = order; }

    void Fields(FieldList& f) override { f.FIELDS(_renderer); }
    void Actions(ActionList& a) override
    {
        a("setLayer", &SpineLayerSet::SetLayer)("SetOrder", &SpineLayerSet::SetOrder);
    }

private:
    Ref<Renderer> _renderer;
};
