#pragma once
#include "Framework/Storage/OnlineStorageObject.h"
#include "Framework/Users/UserHeader.h"

enum class FriendStateType { Friends, RequestSent, RequestReceived, Banned };

struct Friend
{
    FriendStateType State = FriendStateType::Friends;
    int64_t UpdateTime = 0;  // of the last change, as the server gives it
    ::UserHeader UserHeader;
    void Fields(FieldList& f);
};

class FriendList : public OnlineStorageObject
{
public:
    static constexpr int MaxFriends = 100;

    std::vector<const Friend*> GetAll() const;  // friends, then requests sent, then received
    const Friend* FindFriendById(std::string_view id) const;
    const Friend* FindFriendByUsername(std::string_view username) const;
    const std::vector<Friend>* GetAllWithState(FriendStateType state) const;  // none for those who are banned
    void AddFriendLocal(Friend added);  // moves them to the list of their state, if it has one

    std::string GetRPC() const override { return "friends_get"; }
    bool Compress() const override { return false; }
    bool IgnoreCache() const override { return true; }
    bool OnlineGet() const override { return true; }
    void Clear() override;
    void Fields(FieldList& f) override;

private:
    std::vector<Friend> _friends, _receivedFriends, _sentFriends;
};

class RecommendedFriends : public OnlineStorageObject
{
public:
    std::vector<UserHeader> Recommendations;

    std::string GetRPC() const override { return "friends_get_recommended"; }
    bool Compress() const override { return false; }
    void Fields(FieldList& f) override;
};
