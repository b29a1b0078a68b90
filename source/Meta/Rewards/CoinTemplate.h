#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Base/Vector.h"
#include "Engine/Scene/Component.h"

class Timeline;

// One coin or star of a swarm. Its timeline moves the coin to the marker that is put on the target.
class CoinTemplate : public Component
{
public:
    Ref<Timeline> AnimController;

    SceneObject& Coin() const;
    void SetTemplatePos(Vector3 position);  // where the coin starts
    void SetTargetPos(Vector3 position);

    void Fields(FieldList& f) override;

private:
    Ref<SceneObject> _coinTrans, _targetMarker;
};
