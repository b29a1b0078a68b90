#include "Meta/Teams/Chat/Rows/ChatMessageItem.h"

#include "Common/Text/Scrivo.h"
#include "Common/Text/ShinyScrivo.h"
#include "Engine/Base/Clock.h"
#include "Engine/Base/Format.h"
#include "Engine/Base/Need.h"
#include "Engine/Base/ParseNumber.h"
#include "Engine/Data/Fields.h"
#include "Engine/Scene/SceneObject.h"
#include "Framework/Chat/IChatApi.h"
#include "Framework/Users/AvatarData.h"
#include "Meta/Teams/Chat/TeamChatBoard.h"
#include "Meta/Teams/PlayerText.h"
#include "Meta/Widgets/Avatars/AvatarPanel.h"
#include <chrono>

void ChatMessageItem::SetItemData(MessageData data)
{
    _messageData = std::move(data);
    const AvatarData avatar = _messageData.Avatar();
    if (_userAvatar) _userAvatar->SetPanel(avatar);
    if (_txtUserName) ShinyScrivoExtension::SetText(*_txtUserName, PlayerText::Name(_messageData.displayName), avatar);
    if (!_txtTime) return;

    const LocalTime time = _clock->ToLocal(_messageData.date);
    const std::chrono::hh_mm_ss ofDay(time - std::chrono::floor<std::chrono::days>(time));
    _txtTime->SetText(Format("{0:00}:{1:00}", ofDay.hours().count(), ofDay.minutes().count()));
}

void ChatMessageItem::EditMessage(std::string newContent)
{
    MessageData edited = _messageData;
    edited.content = std::move(newContent);
    _chatApi->UpdateMessage(_messageData.messageId, std::move(edited)).Forget();
}

void ChatMessageItem::DeleteMessage() { _chatApi->DeleteMessage(_messageData.messageId).Forget(); }

TeamChatBoard& ChatMessageItem::Board() const
{
    return Need(Owner().FindInParents<TeamChatBoard>(), "the row's board");
}

std::optional<int64_t> ChatMessageItem::ContentAsNumber() const { return ParseNumber(_messageData.content); }

void ChatMessageItem::Fields(FieldList& f) { f.FIELDS(_userAvatar, _txtUserName, _txtTime); }
