#pragma once
#include <cstdint>
#include <string>

class DynamicTexts;
class Language;
class ShopItemDefBase;

// How the shop words its goods.
namespace ShopTexts
{
std::string Title(const ShopItemDefBase& item, const DynamicTexts& texts);  // a plain word for an id without a text
std::string Coins(int64_t amount, const Language& language);                // 12 500
std::string GetTimeString(int minutes, const DynamicTexts& texts);          // whole days, whole hours, or 30:00
}  // namespace ShopTexts
