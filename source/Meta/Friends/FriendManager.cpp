#include "Meta/Friends/FriendManager.h"
#include "Common/Dialogs/Toast.h"
#include "Common/Text/DynamicTexts.h"
#include "Framework/Friends/FriendList.h"
#include "Framework/Friends/IFriendAPI.h"

static Task<Response> AnswerAtOnce(Response response) { co_return response; }

bool FriendManager::RefuseToAdd(const std::string& id)
{
    return RefusalToAdd(_friendList->FindFriendById(id)).has_value();
}

Task<Response> FriendManager::AddFriendById(const std::string& id) { return _friendApi->AddFriendById(id); }

Task<Response> FriendManager::AddFriendByUsername(const std::string& username)
{
    const std::optional<Response> refusal = RefusalToAdd(_friendList->FindFriendByUsername(username));
    return refusal ? AnswerAtOnce(*refusal) : _friendApi->AddFriendByUsername(username);
}

Task<Response> FriendManager::DeleteFriend(const std::string& id) { return _friendApi->DeleteFriend(id); }

std::optional<Response> FriendManager::RefusalToAdd(const Friend* known)
{
    auto refusalWhenFull = [this](FriendStateType list, const char* key) -> std::optional<Response> {
        if (std::ssize(*_friendList->GetAllWithState(list)) < FriendList::MaxFriends) return {};
        return Refuse(key);
    };
    if (!known) return refusalWhenFull(FriendStateType::RequestSent, "MaxFriendRequestExceed");
    switch (known->State)
    {
    case FriendStateType::RequestReceived: return refusalWhenFull(FriendStateType::Friends, "MaxFriendExceed");
    case FriendStateType::RequestSent: return Refuse("FriendRequestAlreadySent");
    default: return Response::Error(ResponseException("Request not valid"));
    }
}

Response FriendManager::Refuse(const std::string& key)
{
    _toast->Show(_dynamicTexts->GetText(key));
    return Response::Error(ResponseException(key, key));
}
