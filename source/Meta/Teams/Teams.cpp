#include "Meta/Teams/Teams.h"

#include "Common/Menu/Doors.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/ComponentTypes.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Services/Scope.h"
#include "Meta/Teams/Chat/ChatDividers.h"
#include "Meta/Teams/Chat/ChatReport.h"
#include "Meta/Teams/Chat/ChatStickerManager.h"
#include "Meta/Teams/Chat/KeyboardController.h"
#include "Meta/Teams/Chat/RequestGiftController.h"
#include "Meta/Teams/Chat/Rows/ChatDateMessageItem.h"
#include "Meta/Teams/Chat/Rows/ChatGiftMessageItem.h"
#include "Meta/Teams/Chat/Rows/ChatMessageItem.h"
#include "Meta/Teams/Chat/Rows/ChatStickerMessageItem.h"
#include "Meta/Teams/Chat/Rows/ChatTextMessageItem.h"
#include "Meta/Teams/Chat/Rows/ChatUnreadMessageItem.h"
#include "Meta/Teams/Chat/Rows/ChatUserEventMessageItem.h"
#include "Meta/Teams/Chat/Rows/ChatZestlePassMessageItem.h"
#include "Meta/Teams/Chat/Rows/ItemSizeFitter.h"
#include "Meta/Teams/Chat/StickerTable.h"
#include "Meta/Teams/Chat/SwearController.h"
#include "Meta/Teams/Chat/TeamChatBoard.h"
#include "Meta/Teams/Chat/TeamChatPanel.h"
#include "Meta/Teams/Forms/CreateTeamPage.h"
#include "Meta/Teams/Forms/EditTeamDialog.h"
#include "Meta/Teams/Forms/TeamForm.h"
#include "Meta/Teams/Forms/TeamLogoSelectItem.h"
#include "Meta/Teams/Forms/TeamLogoSelectPage.h"
#include "Meta/Teams/HasTeamPage.h"
#include "Meta/Teams/Info/TeamActionPopUp.h"
#include "Meta/Teams/Info/TeamInfoPage.h"
#include "Meta/Teams/Info/TeamMemberRowView.h"
#include "Meta/Teams/Inventory/InventoryPage.h"
#include "Meta/Teams/Inventory/UserInventoryItemView.h"
#include "Meta/Teams/Joining/ChangeTeamDialog.h"
#include "Meta/Teams/Joining/JoinTeamDialog.h"
#include "Meta/Teams/Joining/JoinTeamPage.h"
#include "Meta/Teams/Joining/LeaveTeamDialog.h"
#include "Meta/Teams/Joining/SearchTeamPage.h"
#include "Meta/Teams/Joining/TeamListPageBase.h"
#include "Meta/Teams/Joining/TeamRowView.h"
#include "Meta/Teams/NoTeamPage.h"
#include "Meta/Teams/TeamBadge.h"
#include "Meta/Teams/TeamMembership.h"
#include "Meta/Teams/TeamPage.h"

static void AddTeamComponents(ComponentTypes& types)
{
    types.Add<TeamPage>();
    types.Add<HasTeamPage>();
    types.Add<NoTeamPage>();
    types.Add<TeamBadge>();

    types.Add<JoinTeamPage>();
    types.Add<SearchTeamPage>();
    types.Add<TeamRowView>();
    types.Add<JoinTeamDialog>();
    types.Add<ChangeTeamDialog>();
    types.Add<LeaveTeamDialog>();

    types.Add<TeamInfoPage>();
    types.Add<TeamMemberRowView>();
    types.Add<TeamActionPopUp>();

    types.Add<TeamForm>();
    types.Add<CreateTeamPage>();
    types.Add<EditTeamDialog>();
    types.Add<TeamLogoSelectPage>();
    types.Add<TeamLogoSelectItem>();

    types.Add<InventoryPage>();
    types.Add<UserInventoryItemView>();
}

static void AddChatComponents(ComponentTypes& types)
{
    types.Add<TeamChatPanel>();
    types.Add<TeamChatBoard>();
    types.Add<RequestGiftController>();
    types.Add<ChatStickerManager>();
    types.Add<KeyboardController>();
    types.Add<ChatReport>();

    types.Add<ItemSizeFitter>();
    types.Add<ChatDividers>();
    types.Add<ChatDateMessageItem>();
    types.Add<ChatUnreadMessageItem>();
    types.Add<ChatTextMessageItem>();
    types.Add<ChatStickerMessageItem>();
    types.Add<ChatUserEventMessageItem>();
    types.Add<ChatGiftMessageItem>();
    types.Add<ChatZestlePassMessageItem>();
}

static void AddTeamsToMenu(Scope& menu, SceneObject& dialogs)
{
    auto& assets = menu.Get<Assets>();
    menu.Add<TeamMembership>();
    menu.Add<SwearController>(assets);
    menu.Add<StickerTable>(*assets.Load<StickerTable>("teams/chat/stickers"));

    BindDoor<TeamInfoDoor>(menu, "teams/info/page", dialogs);
    BindDoor<InventoryDoor>(menu, "teams/inventory/dialog", dialogs);
    BindDoor<JoinTeamDoor>(menu, "teams/dialogs/join", dialogs);
    BindTemplateAsync<ChangeTeamDialog>(menu, "teams/dialogs/change", dialogs);
    BindTemplateAsync<LeaveTeamDialog>(menu, "teams/dialogs/leave", dialogs);
    BindTemplateAsync<EditTeamDialog>(menu, "teams/forms/edit", dialogs);
    BindTemplateAsync<TeamLogoSelectPage>(menu, "teams/forms/logos", dialogs);
}

const Feature TeamsFeature{
    .AddComponents =
        [](ComponentTypes& types) {
            AddTeamComponents(types);
            AddChatComponents(types);
        },
    .AddToMenu = AddTeamsToMenu,
};
