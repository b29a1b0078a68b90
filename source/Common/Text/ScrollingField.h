#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"

class InputField;
class Scrivo;

// Shows of a text that is too long for its field the part with the caret, so that the player sees what is being typed.
// Stands behind the ScrivoInputField of the field.
class ScrollingField : public Component
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    void ShowAroundCaret(InputField& field);

    Ref<Scrivo> _label;
    size_t _first = 0;  // of the characters that are shown
};
