#pragma once
#include "Common/Text/Scrivo.h"

// Shows what is typed into a field, shaped.
class InputField;
class ScrivoInputField : public Component
{
public:
    static size_t CountShown(std::u32string_view typed);  // characters, once shaped: a lam and its alef are one

    void Created() override;
    void Fields(FieldList& f) override;

private:
    void InputField_OnValueChanged(const std::string& text);
    Ref<InputField> _inputField;
    Ref<Scrivo> _txtText;
};
