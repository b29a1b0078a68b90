#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <vector>

class DynamicTexts;
struct BankItem;

// How the amount of a prize is written and totalled.
namespace BankItemExtension
{
std::string GetTimeText(const BankItem& item, const DynamicTexts& texts);   // 90 min, 30 s; nothing for a number
std::string GetValueText(const BankItem& item, const DynamicTexts& texts);  // x1, x5, 90 min, 30 s
std::string GetShortText(const BankItem& item, const DynamicTexts& texts);  // nothing for one, x5, 30m, 1h
// Adds the items to running totals, one for each id, in the order of their first appearance.
void AddByIds(std::vector<BankItem>& totals, const std::vector<BankItem>& items);
int64_t AmountOf(std::string_view id, std::span<const BankItem> items);

}  // namespace BankItemExtension
