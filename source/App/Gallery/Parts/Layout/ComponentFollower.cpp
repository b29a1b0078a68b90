#include "App/Gallery/Parts/Layout/ComponentFollower.h"

Task<> ComponentFollower::Begin()
{
    co_await Delay(0.11, Life());  // the panel has found its place by then
    if (!_panelRect) co_return;
    _lastPos = _panelRect->Owner().LocalPosition();
    _inited = true;
}

void ComponentFollower::LateUpdate()
{
    if (!_inited || !_panelRect) return;
    Vector3 now = _panelRect->Owner().LocalPosition();
    if (now == _lastPos) return;
    Owner().SetLocalPosition(Owner().LocalPosition() + (now - std::exchange(_lastPos, now)) * _moveSpeed);
}
