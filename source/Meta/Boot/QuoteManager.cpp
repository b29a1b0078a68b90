#include "Meta/Boot/QuoteManager.h"

#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Scene/Scene.h"
#include "Framework/Utility/PlayerPrefsPro.h"

#include <climits>

void QuoteManager::ShowQuote()
{
    const std::vector<Quote>& quotes = _quoteList->Quotes;
    if (quotes.empty()) return;
    const Quote& quote = quotes[size_t(GetQuoteIndex()) % quotes.size()];
    _txtAuthor->SetText(_texts->GetText(quote.Author));
    _txtQuote->SetText(_texts->GetText(quote.Text));
}

int QuoteManager::GetQuoteIndex()
{
    constexpr const char* Key = "QuoteIndex";
    const int index = std::max(0, _preferences->GetInt(Key));
    _preferences->SetInt(Key, index == INT_MAX ? 0 : index + 1);
    _preferences->Save();
    return index;
}

void QuoteManager::Fields(FieldList& f) { f.FIELDS(_txtAuthor, _txtQuote); }
