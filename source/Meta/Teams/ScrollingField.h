#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"
#include <string>

class Scrivo;

// Shows the end of a text that is too long for its field, so that the player sees what is being typed. Stands behind
// the ScrivoInputField of the field.
class ScrollingField : public Component
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    void ShowEndOf(const std::string& typed);

    Ref<Scrivo> _label;
};
