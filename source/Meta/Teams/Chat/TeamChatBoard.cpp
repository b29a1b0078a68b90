#include "Meta/Teams/Chat/TeamChatBoard.h"

#include "Common/Text/DynamicTexts.h"
#include "Engine/Base/Clock.h"
#include "Engine/Base/Log.h"
#include "Engine/Base/Vector.h"
#include "Engine/Data/Fields.h"
#include "Engine/Data/Instant.h"
#include "Engine/Data/Json.h"
#include "Engine/Draw/Placement.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Scene/Template.h"
#include "Framework/Chat/IChatApi.h"
#include "Framework/Teams/MyTeam.h"
#include "Framework/Teams/TeamData.h"
#include "Meta/Teams/Chat/ChatDividers.h"
#include "Meta/Teams/Chat/Rows/ChatMessageItem.h"
#include "Meta/Teams/PlayerText.h"
#include "Meta/Teams/TeamMembership.h"
#include <algorithm>
#include <chrono>
#include <optional>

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
    if (!GetMessageItemPrefab(data) || _messageRows.contains(data.messageId)) return nullptr;

    if (!isHistory) MakeRoom();
    UpdateMessageData(data);
    auto added = std::make_unique<Row>(std::move(data));
    Row& row = *added;
    MakeItem(row);
    if (!row.Data().messageId.empty()) _messageRows.emplace(row.Data().messageId, &row);
    _rows.insert(isHistory ? _rows.begin() : _rows.end(), std::move(added));
    if (isHistory) ForceScrollDown();
    else
    {
        Scale(row.Item->Owner(), PopScale, PopSeconds, {.Curve = OutBack, .From = true});
        GlideDown();
        if (_isBeingRead) RememberSeen();
    }
    return row.Item.Get();
}

// The menu may stay open all night, and a teammate write as long.
void TeamChatBoard::MakeRoom()
{
    constexpr size_t MostRows = 1000;  // the server keeps no more either
    if (_rows.size() < MostRows) return;
    const auto oldest = std::ranges::find_if(_rows, [](auto& row) { return !row->IsNeeded(); });
    if (oldest == _rows.end()) return;
    _messageRows.erase((*oldest)->Data().messageId);
    if ((*oldest)->Item) (*oldest)->Item->Owner().DestroyNow();
    _rows.erase(oldest);
}

void TeamChatBoard::MakeItem(Row& row)
{
    SceneObject& object = GetMessageItemPrefab(row.Record)->Copy(Owner().In(), _scroll->Content->Owner());
    row.Item = object.Get<ChatMessageItem>();
    row.Item->SetItemData(std::exchange(row.Record, {}));
    row.Place();
}

const MessageData& TeamChatBoard::Row::Data() const { return Item ? Item->Data() : Record; }

void TeamChatBoard::Row::Place() const
{
    if (Item) Item->Owner().Get<Rectangle>().SetAnchoredPosition({0, -Middle});
}

// A request for lives follows the inbox, and a message that is being sent waits for its id.
bool TeamChatBoard::Row::IsNeeded() const { return Data().type == ChatMessageType::Gift || Data().messageId.empty(); }

void TeamChatBoard::Row::LetItemGo()
{
    if (IsNeeded()) return Item->Owner().SetActive(false);
    Record = Data();
    Item->Owner().DestroyNow();
}

const Template* TeamChatBoard::GetMessageItemPrefab(const MessageData& data) const
{
    const bool isMyMessage = data.userId == _membership->UserId();
    switch (data.type)
    {
    case ChatMessageType::TextMessage: return (isMyMessage ? _myTextRow : _textRow).get();
    case ChatMessageType::Sticker: return (isMyMessage ? _myStickerRow : _stickerRow).get();
    case ChatMessageType::UserEvent: return _eventRow.get();
    case ChatMessageType::Gift: return (isMyMessage ? _myGiftRow : _giftRow).get();
    case ChatMessageType::ZestlePassActivation: return (isMyMessage ? _myPassRow : _passRow).get();
    default: return nullptr;
    }
}

// A sender is shown as the team knows them today; an event keeps the names of its day. The address of a picture in a
// former member's message may lead anywhere.
void TeamChatBoard::UpdateMessageData(MessageData& data) const
{
    if (data.type == ChatMessageType::UserEvent) return;
    if (const TeamMember* member = _myTeam->Team ? _myTeam->Team->FindMember(data.userId) : nullptr)
    {
        data.displayName = member->GetDisplayName();
        data.userName = member->Username;
        data.profilePic = member->Avatar().ToString();
    }
    else
    {
        data.displayName = PlayerText::Name(data.displayName) + _texts->GetText("FormerMemberMark");
        if (data.Avatar().Type != AvatarType::Image) data.profilePic.clear();
    }
}

void TeamChatBoard::Acknowledge(ChatMessageItem& row, const std::string& messageId)
{
    if (_messageRows.contains(messageId)) return DeleteRow(row);  // the history has brought it meanwhile
    row.SetMessageId(messageId);
    _messageRows.emplace(messageId, std::ranges::find(_rows, &row, [](auto& one) { return one->Item.Get(); })->get());
}

// ---- changing ----

ChatMessageItem* TeamChatBoard::FindMessageItem(const std::string& messageId)
{
    const auto found = _messageRows.find(messageId);
    if (found == _messageRows.end()) return nullptr;
    if (!found->second->Item) MakeItem(*found->second);
    return found->second->Item.Get();
}

void TeamChatBoard::EditMessage(const std::string& messageId, const std::string& content)
{
    ChatMessageItem* row = FindMessageItem(messageId);
    if (!row) return;
    const bool wasAtEnd = IsAtEnd();
    if (const std::optional<MessageData> data = ReadChatRecord(content)) row->OnMessageUpdated(data->content);
    if (wasAtEnd) ForceScrollDown();  // the newest message may have grown
    else RefreshItems();
}

void TeamChatBoard::DeleteMessage(const std::string& messageId)
{
    if (ChatMessageItem* row = FindMessageItem(messageId)) DeleteRow(*row);
}

void TeamChatBoard::DeleteRow(ChatMessageItem& item)
{
    _messageRows.erase(item.Data().messageId);
    std::erase_if(_rows, [&](auto& row) { return row->Item.Get() == &item; });
    item.Owner().DestroyNow();
    RefreshItems();
}

void TeamChatBoard::DeleteAllItems()
{
    _isFilled = false;
    _dividers->ClearUnread();
    _messageRows.clear();
    for (const auto& row : std::exchange(_rows, {}))
        if (row->Item) row->Item->Owner().DestroyNow();
    RefreshItems();
}

void TeamChatBoard::ReorderMessages()
{
    std::ranges::stable_sort(
        _rows, {}, [](auto& row) { return std::pair(row->Data().messageId.empty(), row->Data().date); });
    ForceScrollDown();
}

// ---- reading ----

void TeamChatBoard::BeginReading() { _isFilled = true; }

// What is new when the player turns to the chat stays marked until they turn away.
void TeamChatBoard::FollowReader()
{
    const bool isBeingRead = _isFilled && IsPageInSight();
    if (std::exchange(_isBeingRead, isBeingRead) == isBeingRead) return;
    const bool wasAtEnd = IsAtEnd();
    _dividers->ClearUnread();
    if (isBeingRead)
    {
        MarkUnread();
        RememberSeen();
    }
    if (wasAtEnd) ForceScrollDown();
    else RefreshItems();
}

static std::chrono::local_seconds ToSeconds(LocalTime time) { return std::chrono::floor<std::chrono::seconds>(time); }

// Whoever has written has also seen what stands above it. Requests for lives come and go, and are no news.
void TeamChatBoard::MarkUnread()
{
    const std::chrono::local_seconds seen = ToSeconds(_chatApi->GetLastViewedMessageTime());
    std::string first;
    int count = 0;
    for (auto row = _rows.rbegin(); row != _rows.rend(); ++row)
    {
        const MessageData& message = (*row)->Data();
        if (message.type == ChatMessageType::Gift) continue;
        if (message.userId == _membership->UserId() || ToSeconds(_clock->ToLocal(message.date)) <= seen) break;
        first = message.messageId;
        ++count;
    }
    _dividers->SetUnread(first, count);
}

void TeamChatBoard::RememberSeen()
{
    const auto isMessage = [](const auto& row) { return row->Data().type != ChatMessageType::Gift; };
    const auto newest = std::find_if(_rows.rbegin(), _rows.rend(), isMessage);
    if (newest != _rows.rend()) _chatApi->UpdateLastViewedMessageData(_clock->ToLocal((*newest)->Data().date));
}

// ---- layout ----

void TeamChatBoard::RefreshItems()
{
    float top = _spacing;
    _dividers->BeginLayout();
    for (const auto& row : _rows)
    {
        top = _dividers->PlaceAbove(row->Data(), top, _spacing);
        if (row->Item) row->Height = row->Item->Owner().Get<Rectangle>().Size().Y;
        row->Middle = top + row->Height / 2;
        row->Place();
        top += row->Height + _spacing;
    }
    _dividers->EndLayout();
    _scroll->Content->SetHeight(top + _spacing);
    _emptyPanel->SetActive(_rows.empty());
}

void TeamChatBoard::ForceScrollDown()
{
    _glide.Kill();
    RefreshItems();
    _scroll->SetNormalisedPosition({0, 0});
    ShowRowsInSight();
}

float TeamChatBoard::HeightOutOfSight() const
{
    return std::max(0.0f, _scroll->Content->Size().Y - _scroll->View().Size().Y);
}

bool TeamChatBoard::IsAtEnd() const
{
    constexpr float Tolerance = 2;
    return _glide.IsRunning() || _scroll->NormalisedPosition().Y * HeightOutOfSight() < Tolerance;
}

// The rows above make room for the new one. Who has scrolled up glides back, from at most a screen away.
void TeamChatBoard::GlideDown()
{
    constexpr double Seconds = 0.2;
    const float below = std::min(_scroll->NormalisedPosition().Y * HeightOutOfSight(), _scroll->View().Size().Y);
    const float before = _scroll->Content->Size().Y - std::max(below, 0.0f);
    ForceScrollDown();
    const float outOfSight = HeightOutOfSight();
    if (outOfSight <= 0) return;
    auto moveTo = [this](float place) { _scroll->SetNormalisedPosition({0, place}); };
    const float from = std::clamp((_scroll->Content->Size().Y - before) / outOfSight, 0.0f, 1.0f);
    moveTo(from);
    _glide = Animate(*this, from, 0, Seconds, moveTo);
}

void TeamChatBoard::LateUpdate()
{
    FollowReader();
    const float viewHeight = _scroll->View().Size().Y;
    if (std::exchange(_viewHeight, viewHeight) != viewHeight && _wasAtEnd) ForceScrollDown();
    else ShowRowsInSight();
    _wasAtEnd = IsAtEnd();
}

// The menu's pages lie side by side, and only one of them is on the canvas.
static bool IsOnCanvas(const Rectangle& rectangle)
{
    const auto extent = [](const Rectangle& r) { return Placement::Of(r.Owner().World()).Around(r.Inside()); };
    const Rectangle* canvas = &rectangle;
    while (const Rectangle* parent = canvas->Parent()) canvas = parent;
    const Vector2 shown = extent(*canvas).Common(extent(rectangle)).Size();
    return std::min(shown.X, shown.Y) > 1;  // pixel: a page beside the canvas may reach in by a rounding error
}

bool TeamChatBoard::IsPageInSight() const { return IsOnCanvas(_scroll->Owner().Get<Rectangle>()); }

void TeamChatBoard::ShowRowsInSight()
{
    constexpr float Margin = 200;  // for what sticks out of a row, and for the scrolling still to come in this frame
    const bool isPageInSight = IsPageInSight();
    const Bounds view = _scroll->View();
    const float top = _scroll->Content->Owner().LocalPosition().Y;
    for (const auto& row : _rows)
    {
        const float middle = top - row->Middle, reach = row->Height / 2 + Margin;
        const bool isInSight = isPageInSight && middle + reach > view.Min.Y && middle - reach < view.Max.Y;
        if (isInSight == (row->Item && row->Item->Owner().IsActiveSelf())) continue;
        if (!isInSight) row->LetItemGo();
        else if (row->Item) row->Item->Owner().SetActive(true);
        else MakeItem(*row);
    }
}

void TeamChatBoard::Fields(FieldList& f)
{
    f.FIELDS(_scroll, _dividers, _emptyPanel, _spacing, _textRow, _myTextRow, _stickerRow, _myStickerRow, _eventRow,
        _giftRow, _myGiftRow, _passRow, _myPassRow);
}
