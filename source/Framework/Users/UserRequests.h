#pragma once
#include "Framework/Users/UserHeader.h"

// What the user operations of the server take and answer. In requests an unset text is null.

struct UserHeadersDTO
{
    std::vector<UserHeader> Users;
    void Fields(FieldList& f);
};

class ChangeProfileDTO
{
public:
    std::optional<std::string> DisplayName;

    bool HasAvatar() const { return _avatar.has_value(); }
    AvatarData Avatar() const;
    void SetAvatar(AvatarData avatar);
    void Fields(FieldList& f);

private:
    std::optional<std::string> _avatar, _avatarURL;
};

struct SearchUsersDTO
{
    std::optional<std::string> SearchPattern;
    int32_t Limit = 0;
    void Fields(FieldList& f);
};

enum class LinkStatus { NotLinked = -1, Linked, SwitchAccount };

struct LinkResponseDTO
{
    std::string CustomId;  // of the account concerned
    LinkStatus Status = LinkStatus::Linked;
    void Fields(FieldList& f);
};
