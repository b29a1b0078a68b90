#include "Framework/Exchanges/Exchanges.h"

void ExchangeRule::Fields(FieldList& f)
{
    f("Currency", Currency)("Amount", Amount)("MaxPersonalExchange", MaxPersonalExchange)("MaxExchange", MaxExchange);
    f("AutoSource", AutoSource);
}
void ExchangeRules::Fields(FieldList& f)
{
    f("Rules", Rules, Replace)("DelayDuration", DelayDuration)("ActiveDuration", ActiveDuration);
}
void ExchangeItem::Fields(FieldList& f)
{
    f("Id", Id)("RequesterId", RequesterId)("RequesterName", RequesterName)("Currency", Currency)("targetId", targetId);
    f("Amount", Amount)("ReceivedAmount", ReceivedAmount)("MaxAmount", MaxAmount)("DonatedAmount", DonatedAmount);
    f("Type", Type)("CreateTS", CreateTS)("ExpireTS", ExpireTS);
}
void ExchangesInbox::Fields(FieldList& f) { f("Items", Items, Replace); }
void RequestExchangeDTO::Fields(FieldList& f) { f("Currency", Currency)("TargetUser", TargetUser); }
void SendExchangeDTO::Fields(FieldList& f) { f("ExchangeId", ExchangeId)("Amount", Amount); }

BankItemsDTO RewardForHelp()
{
    return BankItemsDTO().WithItem(BankId::Coin, HelpReward).WithItem("HelpsMade", 1).WithReason("send_gift");
}

void ExchangesInbox::Clear()
{
    State = OnlineObjectState::Failed;
    Items.clear();
}
