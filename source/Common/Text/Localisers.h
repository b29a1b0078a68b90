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

// Drawn words: of "boot/logo" it shows boot/logo-fa in Persian.
class LocalizePicture : public LocalizeBehaviour
{
public:
    void Fields(FieldList& f) override;

private:
    void Localize() override;
    std::string _picture;
    Service<Assets> _assets;
};
