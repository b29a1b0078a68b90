#include "Meta/Rewards/CoinTemplate.h"

#include "Engine/Motion/Timeline.h"
#include "Engine/Scene/Scene.h"

SceneObject& CoinTemplate::Coin() const { return *_coinTrans; }

void CoinTemplate::SetTemplatePos(Vector3 position) { _coinTrans->SetPosition(position); }

void CoinTemplate::SetTargetPos(Vector3 position) { _targetMarker->SetPosition(position); }

void CoinTemplate::Fields(FieldList& f) { f.FIELDS(AnimController, _coinTrans, _targetMarker); }
