#include "Meta/Friends/Adding/AddFriendsDialog.h"
#include "Common/Dialogs/Toast.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Network/NetworkCaller.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/FillIn.h"
#include "Engine/Interface/InputField.h"
#include "Engine/Web/Web.h"
#include "Framework/Friends/FriendList.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Sync/IStorageSync.h"
#include "Framework/Users/IUsersApi.h"
#include "Framework/Users/MyProfile.h"
#include "Meta/Account/AccountAddresses.h"
#include "Meta/Friends/Adding/DeepLinkController.h"
#include "Meta/Friends/Rows/SuggestFriendItem.h"
#include <algorithm>

void AddFriendsDialog::Created()
{
    AnimatedDialog::Created();
    _userUpdate->Subscribe(Life(), [this](const DoneUserUpdate&) { ShowMyUsername(); });
    _friendsUpdate->Subscribe(Life(), [this](const DoneFriendsUpdate&) { ShowFound(); });
}

void AddFriendsDialog::Started()
{
    OnPress(*_btnSearch, [this] { return SearchForUser(); });
    OnPress(*_btnInvite, [this] { return InviteFriends(); });
    _txtSearchInput->Submitted.Subscribe(Life(), [this](const std::string&) { _btnSearch->Click(); });
    _btnClearSearch->AddListener([this] { ClearSearch(); }, Life());
    ShowMyUsername();
    ShowFound();
}

Task<> AddFriendsDialog::SearchForUser()
{
    constexpr int ShortestName = 4;
    const std::string name = _txtSearchInput->Value();
    const auto beginsCharacter = [](char byte) { return (byte & 0xC0) != 0x80; };
    if (std::ranges::count_if(name, beginsCharacter) < ShortestName)
        co_return _toast->Show(_dynamicTexts->GetText("TypeAtLeast4Char"));
    if (name == MyUsername()) co_return _toast->Show(_dynamicTexts->GetText("UserNotFound"));

    const auto found = co_await _networkCaller->Invoke(
        [this, name] { return _usersApi->GetProfileByUsername(name); }, ConnectionType::ForceRetryCancel);
    if (!found.IsSuccessful() || !Exists()) co_return;
    // The server overlooks capitals and blanks, so it may still have found the player who asks.
    if (found.Result.Id.empty() || found.Result.Username == MyUsername())
        co_return _toast->Show(_dynamicTexts->GetText("UserNotFound"));
    _found = found.Result;
    ShowFound();
}

// Again with each change of the friends: the row leads to a profile that adds and removes them.
void AddFriendsDialog::ShowFound()
{
    _suggestFriendItem->Owner().SetActive(_found.has_value());
    _btnClearSearch->Owner().SetActive(_found.has_value());
    if (!_found) return;
    const auto added = [dialog = Ref<AddFriendsDialog>(*this)] {
        if (!dialog) return;
        dialog->_suggestFriendItem->SwitchToRequestedMode();
        dialog->ShowFriendship();  // it may have accepted a request
    };
    _suggestFriendItem->SetItemData(*_found, added, {});
    ShowFriendship();
}

void AddFriendsDialog::ShowFriendship()
{
    const Friend* known = _found ? _friendList->FindFriendById(_found->Id) : nullptr;
    if (known && known->State == FriendStateType::RequestSent) _suggestFriendItem->SwitchToRequestedMode();
    if (known && known->State == FriendStateType::Friends) _suggestFriendItem->SwitchToAddedMode();
}

void AddFriendsDialog::ClearSearch()
{
    _txtSearchInput->Set("");
    _found.reset();
    ShowFound();
}

Task<> AddFriendsDialog::InviteFriends()
{
    if (MyUsername().empty())  // nobody could follow the link
        co_await _networkCaller->Invoke(
            [this] { return Caught(_sync->OnlineGet(*_myProfile)); }, ConnectionType::ForceRetryCancel);
    if (MyUsername().empty() || !Exists()) co_return;
    const Ref<ShareSheet> sheet = co_await _shareSheet->Create();
    const char* text = _web->IsInside(_addresses->GameSite) ? "InviteToPrivateServer" : "InviteFriendShareText";
    sheet->Offer(_dynamicTexts->GetText(text), DeepLinkController::InviteLink(_addresses->GameSite, MyUsername()));
}

void AddFriendsDialog::ShowMyUsername()
{
    const std::string name = MyUsername();
    _txtMyUserId->SetText(FillIn(_dynamicTexts->GetText("MyUserId", "#"), name.empty() ? "---" : name));
}

// Empty until the server has been reached for the first time.
std::string AddFriendsDialog::MyUsername() const
{
    return _myProfile->Profile() ? _myProfile->Profile()->Username : "";
}

void AddFriendsDialog::Fields(FieldList& f)
{
    f.FIELDS(_txtMyUserId, _txtSearchInput, _btnSearch, _btnClearSearch, _btnInvite, _suggestFriendItem);
}
