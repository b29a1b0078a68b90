#include "Meta/Teams/Chat/TeamChatBoard.h"

#include "Common/Text/DynamicTexts.h"
#include "Engine/Base/Clock.h"
#include "Engine/Base/Log.h"
#include "Engine/Base/Vector.h"
#include "Engine/Data/Fields.h"
#include "Engine/Data/Instant.h"
#include "Engine/Data/Json.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Scene/Template.h"
#include "Framework/Teams/MyTeam.h"
#include "Framework/Teams/TeamData.h"
#include "Meta/Teams/Chat/Rows/ChatMessageItem.h"
#include "Meta/Teams/PlayerText.h"
#include "Meta/Teams/TeamMembership.h"
#include <algorithm>
#include <chrono>
#include <optional>

void TeamChatBoard::Init(MyTeam& myTeam, TeamMembership& membership, DynamicTexts& texts, Clock& clock)
{
    _myTeam = &myTeam;
    _membership = &membership;
    _texts = &texts;
    _clock = &clock;
}

static std::optional<MessageData> ReadChatRecord(const std::string& content)
{
    try
    {
        const Json json = Json::Parse(content);
        if (json.IsObject()) return FromJson<MessageData>(json);
    }
    catch (const BadData&)
    {
        Log::Warning("A chat message cannot be read");
    }
    return std::nullopt;
}

// ---- adding ----

ChatMessageItem* TeamChatBoard::AddMessage(const TeamMessage& message, bool isHistory)
{
    std::optional<MessageData> data = ReadChatRecord(message.Content);
    if (!data || data->type == ChatMessageType::Gift) return nullptr;  // requests for lives come from the inbox only

    // A record may claim any sender and time; those of the server count.
    data->messageId = message.MessageId;
    data->userId = message.SenderId;
    if (const auto created = _clock->ReadIso(message.CreateTime))
        data->date = std::chrono::floor<Instant::duration>(*created);
    return AddRow(std::move(*data), isHistory);
}

ChatMessageItem* TeamChatBoard::AddMessage(MessageData data) { return AddRow(std::move(data), false); }

ChatMessageItem* TeamChatBoard::AddRow(MessageData data, bool isHistory)
{
    constexpr float PopScale = 0.8f, PopSeconds = 0.25f;
    const Template* prefab = GetMessageItemPrefab(data.type, data.userId == _membership->UserId());
    if (!prefab || FindMessageItem(data.messageId)) return nullptr;

    UpdateMessageData(data);
    SceneObject& object = prefab->Copy(Owner().In(), _scroll->Content->Owner());
    auto& item = object.Get<ChatMessageItem>();
    _rows.insert(isHistory ? _rows.begin() : _rows.end(), {item, object.Get<Rectangle>()});
    if (!data.messageId.empty()) _messageItems.emplace(data.messageId, item);
    item.SetItemData(std::move(data));
    ForceScrollDown();
    if (!isHistory) Scale(object, PopScale, PopSeconds, {.Curve = OutBack, .From = true});
    return &item;
}

const Template* TeamChatBoard::GetMessageItemPrefab(ChatMessageType type, bool isMyMessage) const
{
    switch (type)
    {
    case ChatMessageType::TextMessage: return (isMyMessage ? _myTextRow : _textRow).get();
    case ChatMessageType::Sticker: return (isMyMessage ? _myStickerRow : _stickerRow).get();
    case ChatMessageType::UserEvent: return _eventRow.get();
    case ChatMessageType::Gift: return (isMyMessage ? _myGiftRow : _giftRow).get();
    case ChatMessageType::ZestlePassActivation: return (isMyMessage ? _myPassRow : _passRow).get();
    default: return nullptr;
    }
}

// A sender is shown as the team knows them today; an event keeps the names of its day.
void TeamChatBoard::UpdateMessageData(MessageData& data) const
{
    if (data.type == ChatMessageType::UserEvent) return;
    if (const TeamMember* member = _myTeam->Team ? _myTeam->Team->FindMember(data.userId) : nullptr)
    {
        data.displayName = member->GetDisplayName();
        data.userName = member->Username;
        data.profilePic = member->Avatar().ToString();
    }
    else data.displayName = PlayerText::Name(data.displayName) + _texts->GetText("FormerMemberMark", "");
}

void TeamChatBoard::Acknowledge(ChatMessageItem& row, const std::string& messageId)
{
    if (FindMessageItem(messageId)) return DeleteRow(row);  // the history has brought it meanwhile
    row.SetMessageId(messageId);
    _messageItems.emplace(messageId, row);
}

// ---- changing ----

ChatMessageItem* TeamChatBoard::FindMessageItem(const std::string& messageId) const
{
    const auto found = _messageItems.find(messageId);
    return found == _messageItems.end() ? nullptr : found->second.Get();
}

void TeamChatBoard::EditMessage(const std::string& messageId, const std::string& content)
{
    ChatMessageItem* row = FindMessageItem(messageId);
    if (!row) return;
    if (const std::optional<MessageData> data = ReadChatRecord(content)) row->OnMessageUpdated(data->content);
    RefreshItems();
}

void TeamChatBoard::DeleteMessage(const std::string& messageId)
{
    if (ChatMessageItem* row = FindMessageItem(messageId)) DeleteRow(*row);
}

void TeamChatBoard::DeleteRow(ChatMessageItem& item)
{
    _messageItems.erase(item.Data().messageId);
    std::erase_if(_rows, [&](const Row& row) { return row.Item.Get() == &item; });
    item.Owner().DestroyNow();
    RefreshItems();
}

void TeamChatBoard::DeleteAllItems()
{
    _messageItems.clear();
    for (const Row& row : std::exchange(_rows, {})) row.Item->Owner().DestroyNow();
    RefreshItems();
}

void TeamChatBoard::ReorderMessages()
{
    std::ranges::stable_sort(_rows, {}, [](const Row& row) {
        const MessageData& data = row.Item->Data();
        return std::pair(data.messageId.empty(), data.date);
    });
    ForceScrollDown();
}

// ---- layout ----

void TeamChatBoard::RefreshItems()
{
    float top = _spacing;
    for (const Row& row : _rows)
    {
        const float height = row.Place->Size().Y;
        row.Place->SetAnchoredPosition({0, -top - height / 2});
        top += height + _spacing;
    }
    _scroll->Content->SetHeight(top + _spacing);
    _emptyPanel->SetActive(_rows.empty());
}

void TeamChatBoard::ForceScrollDown()
{
    RefreshItems();
    _scroll->SetNormalisedPosition({0, 0});
    ShowRowsInSight();
}

void TeamChatBoard::LateUpdate()
{
    const float viewHeight = _scroll->View().Size().Y;
    if (std::exchange(_viewHeight, viewHeight) != viewHeight) ForceScrollDown();
    else ShowRowsInSight();
}

void TeamChatBoard::ShowRowsInSight()
{
    constexpr float Margin = 200;  // for what sticks out of a row, and for the scrolling still to come in this frame
    const Bounds view = _scroll->View();
    const float content = _scroll->Content->Owner().LocalPosition().Y;
    for (const Row& row : _rows)
    {
        SceneObject& object = row.Place->Owner();
        const float middle = content + object.LocalPosition().Y, reach = row.Place->SizeDelta().Y / 2 + Margin;
        const bool isInSight = middle + reach > view.Min.Y && middle - reach < view.Max.Y;
        if (isInSight != object.IsActiveSelf()) object.SetActive(isInSight);
    }
}

void TeamChatBoard::Fields(FieldList& f)
{
    f("_scroll", _scroll)("_emptyPanel", _emptyPanel)("_spacing", _spacing)("_textRow", _textRow);
    f("_myTextRow", _myTextRow)("_stickerRow", _stickerRow)("_myStickerRow", _myStickerRow)("_eventRow", _eventRow);
    f("_giftRow", _giftRow)("_myGiftRow", _myGiftRow)("_passRow", _passRow)("_myPassRow", _myPassRow);
}
