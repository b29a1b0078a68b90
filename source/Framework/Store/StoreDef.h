#pragma once
#include "Engine/Data/Names.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/BankItem.h"
#include "Framework/Storage/OnlineStorageObject.h"

class UserABTestList;

enum class ShopItemType { CoinPack, Bundle, SpecialBundle, TravelDeal, ZestlePass };
const NameTable& NamesOf(ShopItemType);

// One offer of the shop.
class ShopItemDefBase
{
public:
    std::string Id;
    std::string Sku;  // the product's id at the store
    std::string Name;
    ShopItemType Type = ShopItemType::CoinPack;
    std::string Icon, Background;
    int32_t Price = 0;
    int32_t PriceAfterDiscount = -1;  // −1: no discount

    virtual ~ShopItemDefBase() = default;
    virtual std::vector<BankItem> GetBankItems() const = 0;  // what the purchase grants
    virtual void Fields(FieldList& f);
};

class ShopItemDef : public ShopItemDefBase
{
public:
    int32_t Amount = 0;
    int32_t AmountAfterDiscount = -1;

    int32_t GetAmount() const { return AmountAfterDiscount == -1 ? Amount : AmountAfterDiscount; }
    std::vector<BankItem> GetBankItems() const override { return {{BankId::Coin, GetAmount()}}; }
    void Fields(FieldList& f) override;
};

class ShopBundleItemDef : public ShopItemDefBase
{
public:
    std::vector<BankItemList> BundleParts;

    std::vector<BankItem> GetBankItems() const override;
    void Fields(FieldList& f) override;
};

class StoreDef : public DefinitionObject
{
public:
    std::vector<ShopItemDef> Items;
    std::vector<ShopBundleItemDef> Bundles, OutOfStoreBundles;

    std::string DefKey() const { return DefinitionId(); }
    void Fields(FieldList& f) override;
};

class StoreDefA : public StoreDef
{
public:
    std::string DefinitionId() const override { return "store_defs_a"; }
};

class StoreDefB : public StoreDef
{
public:
    std::string DefinitionId() const override { return "store_defs_b"; }
};

// The catalogue that the player's test group asks for, else the first.
class StoreDefs
{
public:
    explicit StoreDefs(std::vector<StoreDef*> storeDefs) : _storeDefs(std::move(storeDefs)) {}
    void Init(UserABTestList& userAbTestList) { _userAbTestList = &userAbTestList; }
    StoreDef& GetDef() const;

private:
    std::vector<StoreDef*> _storeDefs;
    UserABTestList* _userAbTestList = nullptr;
};
