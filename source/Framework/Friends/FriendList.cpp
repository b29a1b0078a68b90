#include "Framework/Friends/FriendList.h"

void Friend::Fields(FieldList& f) { f("State", State)("UpdateTime", UpdateTime)("UserHeader", UserHeader); }
void RecommendedFriends::Fields(FieldList& f) { f("Recommendations", Recommendations, Replace); }
void FriendList::Fields(FieldList& f)
{
    f("Friends", _friends, Replace)("ReceivedFriends", _receivedFriends, Replace)("SentFriends", _sentFriends, Replace);
}

std::vector<const Friend*> FriendList::GetAll() const
{
    std::vector<const Friend*> all;
    for (auto* list : {&_friends, &_sentFriends, &_receivedFriends})
        for (const Friend& one : *list) all.push_back(&one);
    return all;
}

const Friend* FriendList::FindFriendById(std::string_view id) const
{
    for (const Friend* one : GetAll())
        if (one->UserHeader.Id == id) return one;
    return nullptr;
}

const Friend* FriendList::FindFriendByUsername(std::string_view username) const
{
    for (const Friend* one : GetAll())
        if (one->UserHeader.Username == username) return one;
    return nullptr;
}

const std::vector<Friend>* FriendList::GetAllWithState(FriendStateType state) const
{
    switch (state)
    {
    case FriendStateType::Friends: return &_friends;
    case FriendStateType::RequestSent: return &_sentFriends;
    case FriendStateType::RequestReceived: return &_receivedFriends;
    default: return nullptr;
    }
}

void FriendList::AddFriendLocal(Friend added)
{
    for (auto* list : {&_friends, &_sentFriends, &_receivedFriends})
        std::erase_if(*list, [&](const Friend& one) { return one.UserHeader.Id == added.UserHeader.Id; });
    if (auto* list = const_cast<std::vector<Friend>*>(GetAllWithState(added.State))) list->push_back(std::move(added));
}

void FriendList::Clear()
{
    State = OnlineObjectState::Pending;
    _friends.clear();
    _sentFriends.clear();  // another account shall not see this one's requests
    _receivedFriends.clear();
}
