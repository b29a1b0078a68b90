#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Data/Fields.h"
#include "Engine/Scene/Component.h"

class DynamicTexts;
class PlayerPrefsPro;
class Scrivo;

struct Quote
{
    std::string Author, Text;  // keys of texts

    void Fields(auto& f) { f("Author", Author)("Text", Text); }
};

struct QuoteList
{
    std::vector<Quote> Quotes;

    void Fields(auto& f) { f("Quotes", Quotes); }
};

// Shows the next saying of the list at each start.
class QuoteManager : public Component
{
public:
    void Created() override { ShowQuote(); }
    void Fields(FieldList& f) override;

private:
    void ShowQuote();
    int GetQuoteIndex();

    Ref<Scrivo> _txtAuthor, _txtQuote;
    Service<QuoteList> _quoteList;
    Service<PlayerPrefsPro> _preferences;
    Service<DynamicTexts> _texts;
};
