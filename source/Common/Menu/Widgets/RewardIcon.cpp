#include "Common/Menu/Widgets/RewardIcon.h"

#include "Common/Menu/Widgets/PrizeIcons.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Common/Toolkit/BankItemExtension.h"
#include "Engine/Data/EnumTable.h"
#include "Engine/Interface/Image.h"
#include "Engine/Scene/Scene.h"
#include "Framework/Bank/BankIds.h"

const NameTable& NamesOf(AmountStyle) { return EnumTable<AmountStyle>(); }

void RewardIcon::Set(const BankItem& prize)
{
    SetIcon(prize);
    SetText(AmountOf(prize));
}

void RewardIcon::SetIcon(const BankItem& prize)
{
    _icon->Shown = _showsPiles ? _icons->PileOf(prize) : _icons->Of(prize.Id);
    const bool doubles = prize.Id == BankId::InfiniteX2;
    if (_unlimited) _unlimited->SetActive(BankId::IsUnlimited(prize.Id) && !doubles);
    if (_double) _double->SetActive(doubles);
}

void RewardIcon::SetText(const std::string& text)
{
    if (_amount) _amount->SetText(text);
}

void RewardIcon::SetTextColour(const Colour& colour)
{
    if (_amount) _amount->Owner().Get<Text>().Tint = colour;
}

std::string RewardIcon::AmountOf(const BankItem& prize) const
{
    const bool isUnlimited = BankId::IsUnlimited(prize.Id), isMagnet = prize.Id == BankId::MergeMagnet;
    if (Style == AmountStyle::Short) return BankItemExtension::GetShortText(prize, *_texts);
    if (Style == AmountStyle::Minutes && isUnlimited) return _texts->GetText("FullMinuteCountTitle", prize.Value);
    if (Style == AmountStyle::Minutes && isMagnet) return _texts->GetText("FullSecondCountTitle", prize.Value);
    if (Style == AmountStyle::Number && !isUnlimited && !isMagnet) return _language->Number(prize.Value);
    return BankItemExtension::GetValueText(prize, *_texts);
}

void RewardIcon::Fields(FieldList& f) { f.FIELDS(Style, _icon, _amount, _unlimited, _double, _showsPiles); }
