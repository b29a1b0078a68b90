#pragma once
#include "Common/Menu/Latest.h"
#include "Engine/Tasks/Task.h"
#include "Framework/Users/AvatarData.h"
#include "Meta/Widgets/Avatars/EmblemView.h"

class AvatarList;
struct IOnlineTime;

// A player's picture with their badge, in a golden border while their shiny style lasts.
class AvatarPanel : public Component
{
public:
    void SetPanel(const AvatarData& data);
    void SetUserAvatar(const AvatarData& data) { LoadAvatar(data).Forget(); }
    void SetUserBadge(const AvatarData& data);
    void SetBorderStyle(const AvatarData& data);

    void Fields(FieldList& f) override;

private:
    Task<> LoadAvatar(AvatarData data);

    Ref<EmblemView> _imgAvatar, _imgBadge;
    Ref<SceneObject> _normalBorderObj, _goldenBorderObj;
    Service<AvatarList> _avatarList;
    Service<IOnlineTime> _onlineTime;
    Latest _load;  // rows are recycled while pictures are on their way
};
