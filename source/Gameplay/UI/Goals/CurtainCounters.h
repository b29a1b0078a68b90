#pragma once
#include "Engine/Scene/Template.h"
#include "Gameplay/Visual/Obstacles/CurtainChainView.h"

// Hangs a GridTargetItem on every curtain.
class CurtainCounters : public ICurtainCounters
{
public:
    explicit CurtainCounters(std::shared_ptr<const Template> counter) : _counter(std::move(counter)) {}
    void AddCounter(SceneObject& sign) override { _counter->Copy(sign.In(), sign); }

private:
    AssetRef<Template> _counter;
};
