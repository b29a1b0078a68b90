#pragma once
#include "Common/Text/Language.h"
#include "Common/Text/ScrivoCore.h"
#include "Engine/Draw/Text.h"

// Sets the Text on its object: Persian is shaped and ordered from right to left, the rest is shown as it is.
class Scrivo : public Component
{
public:
    Topic<LanguageChanged> OnLanguageChanged;  // the text itself is not set again

    const std::string& GetText() const { return _text; }
    void SetText(std::string text);

    void Created() override;
    void Fields(FieldList& f) override;

protected:
    virtual void SetText() {}  // shows the text
    virtual void FindRequiredComponent() {}

    std::string _text;
    NumberMode _numberMode = NumberMode::Context;
    Service<Language> _language;
};

const NameTable& NamesOf(NumberMode);

// Shapes the Text beside it.
class Scrivo_MeshText : public Scrivo
{
public:
    using Scrivo::SetText;
    void Created() override;  // shows a text that the template brings, such as a fixed number
    void Fields(FieldList& f) override;

protected:
    void SetText() override;
    void FindRequiredComponent() override;
    Ref<Text> _textSource;

private:
    bool _autoAlign = false;    // Persian at the right edge, what begins otherwise at the left
    bool _localDigits = false;  // an amount without words is shown in the digits of the language
};

// Reveals a text letter by letter. Its line is laid out and shaped as a whole first, so that no letter changes on the
// way.
class AnimatedText : public Component
{
public:
    float CharactersPerSecond = 40;

    void Show(std::string value);
    Text* Source() const { return Owner().Find<Text>(); }
    void Update() override;
    void Fields(FieldList& f) override;
};

// Shapes the AnimatedText beside it.
class Scrivo_AnimatedText : public Scrivo
{
public:
    using Scrivo::SetText;
    void Fields(FieldList& f) override;

protected:
    void SetText() override;
    void FindRequiredComponent() override;

private:
    Ref<AnimatedText> _textSource;
    bool _autoAlign = false;
};
