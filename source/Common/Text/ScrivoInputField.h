#pragma once
#include "Common/Text/Scrivo.h"

// Shows what is typed into a field, shaped.
class InputField;
class ScrivoInputField : public Component
{
public:
    // How many characters of a text, as it is drawn, stand behind a caret before that character of it.
    static size_t CountShownBehind(std::u32string_view text, size_t caret);

    void Created() override;
    void Fields(FieldList& f) override;

private:
    void InputField_OnValueChanged(const std::string& text);
    Ref<InputField> _inputField;
    Ref<Scrivo> _txtText;
};
