#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"
#include <functional>

class EmblemView;
struct Emblem;

// One logo to choose. Needs a Button on the same object.
class TeamLogoSelectItem : public Component
{
public:
    void Show(const Emblem& logo, std::function<void()> selected);

    void Fields(FieldList& f) override;

private:
    Ref<EmblemView> _image;
};
