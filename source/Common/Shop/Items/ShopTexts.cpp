#include "Common/Shop/Items/ShopTexts.h"
#include "Common/Text/DynamicTexts.h"
#include "Framework/Store/StoreDef.h"

#include <algorithm>

std::string ShopTexts::Title(const ShopItemDefBase& item, const DynamicTexts& texts)
{
    const std::string key = item.Id + "_Title";
    return texts.GetText(texts.Has(key) ? key : "ShopOffer");
}

std::string ShopTexts::Coins(int64_t amount, const Language& language)
{
    std::string text = std::to_string(amount);
    for (size_t from = text.size(); from > 3;) text.insert(from -= 3, " ");
    return language.Digits(text);
}

std::string ShopTexts::GetTimeString(int minutes, const DynamicTexts& texts)
{
    const int hours = minutes / 60;
    if (hours >= 24) return texts.GetText("DayCountTitle", hours / 24);
    if (hours >= 1) return texts.GetText("HourCountTitle", hours);
    return Format("{0}:00", std::max(minutes, 0));
}
