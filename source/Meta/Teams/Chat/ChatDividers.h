#pragma once
#include "Engine/Base/Clock.h"
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"
#include "Framework/Chat/MessageData.h"
#include <memory>
#include <optional>
#include <string>
#include <vector>

class ChatDateMessageItem;
class ChatUnreadMessageItem;
class SceneObject;
class Template;

// The lines between the messages of the chat: a date above each day, and a mark above what the player has not seen yet.
class ChatDividers : public Component
{
public:
    void SetUnread(std::string firstMessageId, int count);
    void ClearUnread() { SetUnread({}, 0); }

    // For a layout of the chat: the lines take their places between the messages, from the top downwards.
    void BeginLayout();
    float PlaceAbove(const MessageData& message, float top, float spacing);  // answers where the message itself begins
    void EndLayout();

    void Fields(FieldList& f) override;

private:
    Ref<SceneObject> _content;
    AssetRef<Template> _dateRow, _unreadRow;

    std::vector<Ref<ChatDateMessageItem>> _dates;
    size_t _placedDates = 0;
    std::optional<std::chrono::local_days> _day;  // of the message above
    Ref<ChatUnreadMessageItem> _unread;
    std::string _firstUnreadId;

    Service<const Clock> _clock;
};
