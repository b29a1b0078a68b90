#pragma once
#include "Engine/Scene/Scene.h"

class Skeleton;

// Lets a character wear a skin of the scene behind it, so that a hat moves with its head. The merge screen dresses and
// fades only that scene; this copies one slot from it.
class WornSkin : public Component
{
public:
    void LateUpdate() override;
    void Fields(FieldList& f) override;

private:
    Ref<Skeleton> _scene, _wearer;
    std::string _slot;
};
