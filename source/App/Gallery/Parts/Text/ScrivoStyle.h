#pragma once
#include "Engine/Base/EnumNames.h"
#include "Engine/Data/Assets.h"
#include "Engine/Draw/Text.h"

class Template;

// Colour, weight and size of a text: each is an object of that name in assets/gallery/text-styles.json.
// clang-format off
enum class TextStyle : uint8_t
{
    Primary_Medium_BigDisplay, Primary_Medium_Display, Primary_Medium_Title, Primary_Medium_Header,
    Primary_Medium_Body, Primary_Medium_SubBody, Primary_Medium_Sub,
    Primary_Bold_BigDisplay, Primary_Bold_Display, Primary_Bold_Title, Primary_Bold_Header,
    Primary_Bold_Body, Primary_Bold_SubBody, Primary_Bold_Sub,
    Secondary_Medium_BigDisplay, Secondary_Medium_Display, Secondary_Medium_Title, Secondary_Medium_Header,
    Secondary_Medium_Body, Secondary_Medium_SubBody, Secondary_Medium_Sub,
    Secondary_Bold_BigDisplay, Secondary_Bold_Display, Secondary_Bold_Title, Secondary_Bold_Header,
    Secondary_Bold_Body, Secondary_Bold_SubBody, Secondary_Bold_Sub,
    Tertiary_Medium_BigDisplay, Tertiary_Medium_Display, Tertiary_Medium_Title, Tertiary_Medium_Header,
    Tertiary_Medium_Body, Tertiary_Medium_SubBody, Tertiary_Medium_Sub,
    Tertiary_Bold_BigDisplay, Tertiary_Bold_Display, Tertiary_Bold_Title, Tertiary_Bold_Header,
    Tertiary_Bold_Body, Tertiary_Bold_SubBody, Tertiary_Bold_Sub,
    Orange_Medium_BigDisplay, Orange_Medium_Display, Orange_Medium_Title, Orange_Medium_Header,
    Orange_Medium_Body, Orange_Medium_SubBody, Orange_Medium_Sub,
    Orange_Bold_BigDisplay, Orange_Bold_Display, Orange_Bold_Title, Orange_Bold_Header,
    Orange_Bold_Body, Orange_Bold_SubBody, Orange_Bold_Sub,
    White_Medium_BigDisplay, White_Medium_Display, White_Medium_Title, White_Medium_Header,
    White_Medium_Body, White_Medium_SubBody, White_Medium_Sub,
    White_Bold_BigDisplay, White_Bold_Display, White_Bold_Title, White_Bold_Header,
    White_Bold_Body, White_Bold_SubBody, White_Bold_Sub,
};
// clang-format on
const NameTable& NamesOf(TextStyle);

struct StyleSettings
{
    bool OverrideFont = true, OverrideSize = true, OverrideColor = true;
    void Fields(FieldList& f);
};

// Gives the text beside it the look of a style.
class ScrivoStyle : public Component
{
public:
    TextStyle Style = TextStyle::Primary_Medium_BigDisplay;
    StyleSettings AdvanceSettings;

    void SetStyle();
    static std::vector<std::pair<std::string, int>> GetNames();  // "Primary/Medium/Title", for choosing one

    void Created() override { SetStyle(); }
    void Fields(FieldList& f) override;

private:
    Ref<Text> _txtTarget;
    Service<Assets> _assets;
    AssetRef<Template> _reference;        // with all styles
    const Text* _txtReference = nullptr;  // that of this style
};
