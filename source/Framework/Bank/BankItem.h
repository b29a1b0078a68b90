#pragma once
#include "Engine/Base/Format.h"
#include "Engine/Data/OrderedMap.h"
#include "Framework/Bank/BankIds.h"
#include <optional>
#include <string>
#include <vector>

class FieldList;
class StorageObject;

// An amount of one currency, collectible, item or bundle. With an id that begins with "Infinite" it is the length of an
// unlimited period in minutes.
struct BankItem
{
    std::string Id;
    int32_t Value = 0;

    bool operator==(const BankItem&) const = default;
    void Fields(FieldList& f);
};

// One row of a table of prizes.
struct BankItemList
{
    std::vector<BankItem> Items;
    void Fields(FieldList& f);
};

using BankMeta = OrderedMap<std::string, std::string>;

// Every change of the wallet says why it is made.
inline constexpr char BankReasonKey[] = "reason";
inline BankMeta ReasonMeta(std::string reason) { return {{BankReasonKey, std::move(reason)}}; }

// A change of one of the player's documents.
struct DocumentChange
{
    std::string Document;  // its id
    uint64_t Number = 0;   // its VersionNo since then
    void Fields(FieldList& f);
};

// A change of the wallet: what is added or removed, and why.
struct BankItemsDTO
{
    std::vector<BankItem> Items;
    BankMeta Meta;
    std::optional<BankItem> Condition;  // see OnlyWhile
    DocumentChange Record;              // see RecordedIn; the server is not told of it

    BankItemsDTO() = default;
    BankItemsDTO(BankItem item, BankMeta meta = {}) : Items{std::move(item)}, Meta(std::move(meta)) {}
    BankItemsDTO(std::vector<BankItem> items, BankMeta meta = {}) : Items(std::move(items)), Meta(std::move(meta)) {}

    BankItemsDTO& WithItem(std::string currency, int32_t count)
    {
        Items.push_back({std::move(currency), count});
        return *this;
    }
    BankItemsDTO& WithMeta(const std::string& key, const auto& value)
    {
        Meta.insert_or_assign(key, Format("{0}", value));
        return *this;
    }
    BankItemsDTO& WithReason(const auto& reason) { return WithMeta(BankReasonKey, reason); }

    // For what is paid once, or set by its distance: the server refuses it when another device has changed this amount.
    BankItemsDTO& OnlyWhile(std::string currency, int32_t amount)
    {
        Condition = {std::move(currency), amount};
        return *this;
    }
    // For a claim or a price that the document keeps account of. Write the document first: if another device has
    // changed it meanwhile, its copy stays, and this is not paid either.
    BankItemsDTO& RecordedIn(const StorageObject& document);
    void Fields(FieldList& f);
};

inline bool IsCoin(const BankItem& item) { return item.Id == BankId::Coin; }
inline bool IsStar(const BankItem& item) { return item.Id == BankId::CurrentStar; }
// The collectibles of the two timed events.
inline bool IsPropellerMadness(const BankItem& item) { return item.Id == BankId::PropellerCol; }
inline bool IsBookOfTreasure(const BankItem& item) { return item.Id == BankId::GreenCol; }
