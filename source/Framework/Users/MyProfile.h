#pragma once
#include "Engine/Services/Topic.h"
#include "Framework/Storage/OnlineStorageObject.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Users/UserHeader.h"

class UserWallet;

// The player's own profile; none before the first read.
class MyProfile : public OnlineStorageObject
{
public:
    void Init(UserWallet& userWallet, Topic<DoneUserUpdate>& userUpdate);

    UserProfile* Profile() const { return _profile.get(); }
    int32_t GetLevel() const;  // the wallet's, which is ahead of the profile's
    void CreateGuestProfile(const std::string& deviceId);
    bool IsGuestProfile() const;

    std::string GetRPC() const override { return "users_get_profile"; }
    bool Compress() const override { return false; }
    bool SyncGet() const override { return true; }
    bool IgnoreCache() const override { return true; }
    void PublishChanges() override;
    void Clear() override;
    void Fields(FieldList& f) override;

private:
    std::shared_ptr<UserProfile> _profile;
    UserWallet* _userWallet = nullptr;
    Topic<DoneUserUpdate>* _userUpdate = nullptr;
};
