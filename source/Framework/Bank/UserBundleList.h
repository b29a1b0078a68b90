#pragma once
#include "Framework/Bank/BankItem.h"
#include "Framework/SDictionary.h"
#include "Framework/Storage/OnlineStorageObject.h"

// A chest the player owns.
struct UserBundle
{
    std::string Id;        // of this chest
    std::string BundleId;  // of its kind
    int64_t UnlockDuration = 0, UnlockTs = 0;
    SDictionary<std::string, int64_t> Contents;
    void Fields(FieldList& f);
};

class UserBundleList : public OnlineStorageObject
{
public:
    const SDictionary<std::string, UserBundle>& GetAll() const { return _userBundles; }
    const UserBundle* Get(std::string_view id) const;
    void Add(UserBundle bundle);  // throws when it is there already

    std::string GetRPC() const override { return "bundles_get_all"; }
    bool Compress() const override { return false; }
    void Clear() override;
    void Fields(FieldList& f) override;

private:
    SDictionary<std::string, UserBundle> _userBundles;
};

// Asks for a chest.
struct BundleSourceDTO
{
    std::string BundleId;
    BankMeta Meta;
    void Fields(FieldList& f);
};

// Asks for a chest to open sooner.
struct ReduceTimeDTO
{
    std::string BundleId;
    int32_t ReduceTime = 0;
    void Fields(FieldList& f);
};

struct InfiniteCurrencyDTO
{
    std::string CurrencyId;
    int64_t ExpirationTs = 0;
    void Fields(FieldList& f);
};
