#pragma once
#include "Common/Text/Scrivo.h"

// Applies what depends on the language when it is shown and, if told, whenever the language changes while it is.
class LocalizeBehaviour : public Component
{
public:
    void Created() override;
    void OnEnabled() override { Localize(); }
    void Fields(FieldList& f) override;

protected:
    virtual void Localize() {}
    const Language& Selected() const { return *_language; }

private:
    bool _registerAction = true;
    Service<Language> _language;
};

// A fixed label: its text by key.
class LocalizeText : public LocalizeBehaviour
{
public:
    void Fields(FieldList& f) override;

private:
    void Localize() override;
    std::string _key, _table = "DynamicText";
};

// Gives a text the font of the language, and makes it a little larger or smaller there.
class LocalizeFont : public LocalizeBehaviour
{
public:
    void Fields(FieldList& f) override;

private:
    void Localize() override;
    Ref<Text> _text;
    int _perExtraFontSize = 0, _enExtraFontSize = 0;
    Service<Assets> _assets;
    float _orgFontSize = -1, _currentExtraSize = 0;  // the size before any adjustment; −1 until it is known
};

// Looks up the animated text beside it, and has nothing to turn there: an AnimatedText finds its direction by itself.
class LocalizeAnimatedTextDirection : public LocalizeBehaviour
{
public:
    void Fields(FieldList& f) override;

private:
    void Localize() override;
    Ref<AnimatedText> _text;
};
