#pragma once
#include "Framework/SDictionary.h"
#include "Framework/Storage/OnlineStorageObject.h"

struct CurrencyDef
{
    std::string Id;
    int32_t BaseValue = 0;  // what features price things by
    bool HasMax = false;    // refills and unlimited periods hold it at MaxCapacity
    int32_t MaxCapacity = 0;
    bool IsAutoSource = false;       // it refills by itself,
    int32_t AutoSourceInterval = 0;  // one unit in so many seconds
    int32_t AutoSourceCount = 0;     // the server's amount of one refill
    int32_t InitialCount = 0;        // of a new player
    void Fields(FieldList& f);
};

struct CollectibleDef
{
    std::string Id;
    void Fields(FieldList& f);
};

struct ItemDef
{
    std::string Id, Rarity;
    void Fields(FieldList& f);
};

enum class BundleContentType { Currency, Item };
const NameTable& NamesOf(BundleContentType);

struct BundleContent
{
    BundleContentType Type = BundleContentType::Currency;
    std::string Id;
    int32_t LowerRange = 0, UpperRange = 0;  // bounds of the amount
    int32_t Possibility = 0;                 // weight
    void Fields(FieldList& f);
};

// A kind of chest. The server rolls what it holds.
struct BundleDef
{
    std::string Id, Rarity;
    int64_t UnlockDuration = 0;
    std::vector<BundleContent> Contents;
    void Fields(FieldList& f);
};

class BankDef : public DefinitionObject
{
public:
    SDictionary<std::string, BundleDef> Bundles;
    SDictionary<std::string, CollectibleDef> Collectibles;
    SDictionary<std::string, CurrencyDef> Currencies;
    SDictionary<std::string, ItemDef> Items;

    std::string DefinitionId() const override { return "bank_defs"; }
    void Fields(FieldList& f) override;
};
