#include "Framework/Users/MyProfile.h"
#include "Engine/Base/Need.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"

void MyProfile::Init(UserWallet& userWallet, Topic<DoneUserUpdate>& userUpdate)
{
    _userWallet = &userWallet;
    _userUpdate = &userUpdate;
}

int32_t MyProfile::GetLevel() const { return Need(_userWallet, "the wallet of the profile")[BankId::Level]; }

void MyProfile::CreateGuestProfile(const std::string& deviceId)
{
    _profile = std::make_shared<UserProfile>();
    _profile->Id = "Guest " + deviceId;
}

bool MyProfile::IsGuestProfile() const
{
    return !_profile || _profile->Id.empty() || _profile->Id.starts_with("Guest");
}

void MyProfile::PublishChanges()
{
    if (_userUpdate) _userUpdate->Publish();
}

void MyProfile::Clear()
{
    State = OnlineObjectState::Pending;
    if (_profile) _profile->Clear();
}

void MyProfile::Fields(FieldList& f) { f("Profile", _profile); }
