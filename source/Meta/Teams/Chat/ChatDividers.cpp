#include "Meta/Teams/Chat/ChatDividers.h"

#include "Engine/Interface/Rectangle.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Scene/Template.h"
#include "Meta/Teams/Chat/Rows/ChatDateMessageItem.h"
#include "Meta/Teams/Chat/Rows/ChatUnreadMessageItem.h"

// Answers where the next line begins.
static float PlaceLine(const Component& line, float top, float spacing)
{
    auto& rectangle = line.Owner().Get<Rectangle>();
    const float height = rectangle.Size().Y;
    rectangle.SetAnchoredPosition({0, -top - height / 2});
    return top + height + spacing;
}

void ChatDividers::SetUnread(std::string firstMessageId, int count)
{
    _firstUnreadId = std::move(firstMessageId);
    if (count > 0 && !_unread) _unread = _unreadRow->Copy(Owner().In(), *_content).Get<ChatUnreadMessageItem>();
    if (count > 0) _unread->SetItemData(count);
}

void ChatDividers::BeginLayout()
{
    _placedDates = 0;
    _day.reset();
    if (_unread) _unread->Owner().SetActive(false);
}

float ChatDividers::PlaceAbove(const MessageData& message, float top, float spacing)
{
    const LocalTime date = _clock->ToLocal(message.date);
    const auto day = std::chrono::floor<std::chrono::days>(date);
    if (_day != day)
    {
        if (_placedDates == _dates.size())
            _dates.push_back(_dateRow->Copy(Owner().In(), *_content).Get<ChatDateMessageItem>());
        ChatDateMessageItem& line = *_dates[_placedDates++];
        line.Owner().SetActive(true);
        line.SetItemData(date);
        top = PlaceLine(line, top, spacing);
        _day = day;
    }
    if (_firstUnreadId.empty() || message.messageId != _firstUnreadId) return top;
    _unread->Owner().SetActive(true);
    return PlaceLine(*_unread, top, spacing);
}

void ChatDividers::EndLayout()
{
    for (size_t i = _placedDates; i < _dates.size(); ++i) _dates[i]->Owner().SetActive(false);
}

void ChatDividers::Fields(FieldList& f) { f.FIELDS(_content, _dateRow, _unreadRow); }
