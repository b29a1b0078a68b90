#pragma once
#include "Framework/Bank/BankItem.h"
#include "Framework/SDictionary.h"
#include "Framework/Storage/OnlineStorageObject.h"
#include <optional>
#include <vector>

// Gifts and donations between teammates.

struct ExchangeRule
{
    std::string Currency;
    int32_t Amount = 0;
    int32_t MaxPersonalExchange = 0, MaxExchange = 0;
    bool AutoSource = false;
    void Fields(FieldList& f);
};

class ExchangeRules : public DefinitionObject
{
public:
    SDictionary<std::string, ExchangeRule> Rules;
    int64_t DelayDuration = 0;   // seconds from a player's last exchange to the next request
    int64_t ActiveDuration = 0;  // how long a request stays open
    void Fields(FieldList& f) override;
};

class GiftRules : public ExchangeRules
{
public:
    std::string DefinitionId() const override { return "gift_rules"; }
};

class DonationRules : public ExchangeRules
{
public:
    std::string DefinitionId() const override { return "donation_rules"; }
};

enum class ExchangeType { Donation, Gift };

struct ExchangeItem
{
    std::string Id, RequesterId, RequesterName, Currency, targetId;
    int32_t Amount = 0, ReceivedAmount = 0, MaxAmount = 0, DonatedAmount = 0;
    ExchangeType Type = ExchangeType::Donation;
    int64_t CreateTS = 0, ExpireTS = 0;
    void Fields(FieldList& f);
};

class ExchangesInbox : public OnlineStorageObject
{
public:
    std::vector<ExchangeItem> Items;

    std::string GetRPC() const override { return "exchanges_get"; }
    bool Compress() const override { return false; }
    bool OnlineGet() const override { return true; }
    void Clear() override;  // not ready until the next read
    void Fields(FieldList& f) override;
};

// In requests an unset text is null.
struct RequestExchangeDTO
{
    std::optional<std::string> Currency, TargetUser;
    void Fields(FieldList& f);
};

inline constexpr int HelpReward = 5;  // coins
BankItemsDTO RewardForHelp();         // what the server grants the sender of a gift, in the same change

struct SendExchangeDTO
{
    std::optional<std::string> ExchangeId;
    int32_t Amount = 0;
    void Fields(FieldList& f);
};
