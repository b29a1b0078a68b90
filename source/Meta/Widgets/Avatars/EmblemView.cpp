#include "Meta/Widgets/Avatars/EmblemView.h"
#include "Engine/Interface/Image.h"
#include "Engine/Scene/Scene.h"

void EmblemView::Show(const Emblem& emblem)
{
    _ground->Shown = emblem.Ground;
    _figure->Shown = emblem.Figure;
    _figure->SetEnabled(bool(emblem.Figure));  // an image without a picture is a plain field
}

void EmblemView::Fields(FieldList& f) { f.FIELDS(_ground, _figure); }
