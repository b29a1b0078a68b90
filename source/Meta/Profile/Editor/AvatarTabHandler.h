#pragma once
#include "Meta/Profile/Editor/ProfileTabHandler.h"

class AvatarList;
class Toast;
struct AvatarDef;
struct SignInProvider;

// The pictures of linked accounts, then the game's own avatars.
class AvatarTabHandler : public ProfileTabHandler
{
public:
    void Fields(FieldList& f) override;

private:
    void AddItems() override;
    void AddPicture(const SignInProvider& provider);
    void AddAvatar(const AvatarDef& avatarDef);
    bool IsChosen(AvatarType type, const std::string& avatar) const;
    AvatarData ChosenWith(AvatarType type, std::string avatar) const;

    AssetRef<Template> _imageItem, _avatarItem;
    Service<AvatarList> _avatarList;
    Service<Toast> _toast;
};
