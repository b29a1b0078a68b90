#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"
#include "Meta/Widgets/Avatars/Emblem.h"

class Image;

class EmblemView : public Component
{
public:
    void Show(const Emblem& emblem);

    void Fields(FieldList& f) override;

private:
    Ref<Image> _ground, _figure;
};
