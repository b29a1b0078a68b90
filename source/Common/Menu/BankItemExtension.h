#pragma once

#include <string>

class DynamicTexts;
struct BankItem;

// How the amount of a prize is written.
namespace BankItemExtension
{
std::string GetValueText(const BankItem& item, const DynamicTexts& texts);  // x1, x5, 90 min, 30 s
std::string GetShortText(const BankItem& item, const DynamicTexts& texts);  // nothing for one, x5, 30m, 1h
}  // namespace BankItemExtension
