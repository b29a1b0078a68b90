#include "Common/Toolkit/BankItemExtension.h"

#include "Common/Text/DynamicTexts.h"
#include "Engine/Base/Format.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/BankItem.h"

std::string BankItemExtension::GetTimeText(const BankItem& item, const DynamicTexts& texts)
{
    if (BankId::IsUnlimited(item.Id)) return texts.GetText("InfiniteText", item.Value);
    if (item.Id == BankId::MergeMagnet) return texts.GetText("InfiniteTextSec", item.Value);
    return {};
}

std::string BankItemExtension::GetValueText(const BankItem& item, const DynamicTexts& texts)
{
    const std::string time = GetTimeText(item, texts);
    return time.empty() ? Format("x{0}", item.Value) : time;
}

std::string BankItemExtension::GetShortText(const BankItem& item, const DynamicTexts& texts)
{
    if (item.Id == BankId::MergeMagnet) return GetValueText(item, texts);  // seconds
    if (!BankId::IsUnlimited(item.Id)) return item.Value > 1 ? Format("x{0}", item.Value) : "";
    return item.Value >= 60 ? texts.GetText("ShortHours", item.Value / 60) : texts.GetText("ShortMinutes", item.Value);
}

void BankItemExtension::AddByIds(std::vector<BankItem>& totals, const std::vector<BankItem>& items)
{
    for (const BankItem& item : items)
    {
        auto total = std::ranges::find(totals, item.Id, &BankItem::Id);
        if (total == totals.end()) totals.push_back(item);
        else total->Value += item.Value;
    }
}

int64_t BankItemExtension::AmountOf(std::string_view id, std::span<const BankItem> items)
{
    int64_t amount = 0;
    for (const BankItem& item : items) amount += item.Id == id ? item.Value : 0;
    return amount;
}
