#include "Meta/Merge/Dialogs/MergeCameraController.h"
#include "Common/Controls/RowSnap.h"
#include "Engine/Base/Log.h"
#include "Engine/Data/Fields.h"
#include "Engine/Tasks/Waits.h"

// A list that opens jumps to its first row, which is no scrolling.
Task<> MergeCameraController::BeginWhenOpen()
{
    co_await Delay(1, Life());
    _vss = Owner().FindInParents<RowSnap>();
    if (_vss) _lastPos = _vss->View().Content->Owner().LocalPosition();
    else Log::Error("Cannot find vertical scroll snap");
}

void MergeCameraController::Update()
{
    if (!_vss) return;
    const Vector3 place = _vss->View().Content->Owner().LocalPosition();
    if (place == _lastPos) return;
    _cameraTrans->SetLocalPosition(_cameraTrans->LocalPosition() + (place - _lastPos) * _moveSpeed);
    _lastPos = place;
}

void MergeCameraController::Fields(FieldList& f) { f.FIELDS(_cameraTrans, _moveSpeed); }
