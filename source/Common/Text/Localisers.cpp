#include "Common/Text/Localisers.h"
#include "Engine/Interface/Image.h"

// Subscribes once, not whenever it is shown: the menu would renew hundreds of subscriptions after every level, in the
// middle of its memory.
void LocalizeBehaviour::Created()
{
    if (!_registerAction) return;
    _language->Changed.Subscribe(Life(), [this](const LanguageChanged&) {
        if (IsActive()) Localize();
    });
}

void LocalizeBehaviour::Fields(FieldList& f) { f("registerAction", _registerAction); }

void LocalizeText::Localize()
{
    const auto table = Selected().Table(_table);
    const auto text = table ? table->find(_key) : StringTable::const_iterator{};
    const bool isThere = table && text != table->end();
    if (!isThere) Log::Error("{0}: no text {1} in {2}, {3}", Describe(), _key, _table, Selected().Code());
    auto* scrivo = Owner().Find<Scrivo>();
    if (!scrivo) return Log::Error("{0} has nothing to show the text {1} with", Owner().Name, _key);
    scrivo->SetText(isThere ? text->second : _key);
}

void LocalizeText::Fields(FieldList& f)
{
    LocalizeBehaviour::Fields(f);
    f("Key", _key)("Table", _table);
}

void LocalizePicture::Localize()
{
    Owner().Get<Image>().Shown = _assets->Load<Picture>(_picture + "-" + Selected().Code());
}

void LocalizePicture::Fields(FieldList& f)
{
    LocalizeBehaviour::Fields(f);
    f("Picture", _picture);
}
