#include "Framework/Bank/UserBundleList.h"

void UserBundle::Fields(FieldList& f)
{
    f("Id", Id)("BundleId", BundleId)("UnlockDuration", UnlockDuration)("UnlockTs", UnlockTs)("Contents", Contents);
}
void BundleSourceDTO::Fields(FieldList& f) { f("BundleId", BundleId)("Meta", Meta, EmptyAsNull); }
void ReduceTimeDTO::Fields(FieldList& f) { f("BundleId", BundleId)("ReduceTime", ReduceTime); }
void InfiniteCurrencyDTO::Fields(FieldList& f) { f("CurrencyId", CurrencyId)("ExpirationTs", ExpirationTs); }
void UserBundleList::Fields(FieldList& f) { f("UserBundles", _userBundles, Replace); }

const UserBundle* UserBundleList::Get(std::string_view id) const
{
    auto found = _userBundles.find(id);
    return found == _userBundles.end() ? nullptr : &found->second;
}

void UserBundleList::Add(UserBundle bundle)
{
    std::string id = bundle.Id;
    _userBundles.Add(std::move(id), std::move(bundle));
}

void UserBundleList::Clear()
{
    State = OnlineObjectState::Pending;
    _userBundles.Clear();
}
