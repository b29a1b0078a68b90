#include "Meta/Areas/Lists/DisableScrollOnZoom.h"

#include "Engine/Interface/Pointer.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Scene/Scene.h"

void DisableScrollOnZoom::Update()
{
    const bool isPinched = _pointer->Touches() == 2;
    _scrollRect->SetEnabled(!isPinched);
    if (!isPinched && _zoomTarget->LocalScale().X != 1) _zoomTarget->SetLocalScale(1);
}

void DisableScrollOnZoom::Fields(FieldList& f) { f.FIELDS(_scrollRect, _zoomTarget); }
