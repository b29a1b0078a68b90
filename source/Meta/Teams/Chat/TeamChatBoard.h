#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Motion/Motion.h"
#include "Engine/Scene/Component.h"
#include "Framework/Chat/MessageData.h"
#include <functional>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

class ChatDividers;
class ChatMessageItem;
class Clock;
class DynamicTexts;
class IChatApi;
class MyTeam;
class SceneObject;
class ScrollView;
class TeamMembership;
class Template;
struct TeamMessage;

// The rows of the chat, the newest at the bottom, and between them the lines of ChatDividers. A message has one row
// however often it arrives. Of a row out of sight only its record is kept, so a long chat costs hardly more than a
// short one.
class TeamChatBoard : public Component
{
public:
    std::function<void(ChatMessageItem& row)> EditRequested;  // the player has tapped a text of their own

    // These answer none for a message that has a row already, cannot be read, or is of an unknown kind.
    ChatMessageItem* AddMessage(const TeamMessage& message, bool isHistory);  // history goes to the top
    ChatMessageItem* AddMessage(MessageData data);  // made on this device; without an id while it is being sent
    void Acknowledge(ChatMessageItem& row, const std::string& messageId);  // the server has taken a sent message

    ChatMessageItem* FindMessageItem(const std::string& messageId);  // made anew when it is out of sight
    size_t Count() const { return _rows.size(); }

    void EditMessage(const std::string& messageId, const std::string& content);
    void DeleteMessage(const std::string& messageId);
    void DeleteAllItems();
    void ReorderMessages();  // by time; what is still being sent comes last
    void BeginReading();     // the history stands: what is in sight from now on counts as seen
    void ForceScrollDown();

    void LateUpdate() override;
    void Fields(FieldList& f) override;

private:
    struct Row
    {
        MessageData Record;         // while there is no item; else the item has it
        Ref<ChatMessageItem> Item;  // none while out of sight
        float Height = 0;
        float Middle = 0;  // below the content's top

        const MessageData& Data() const;
        void Place() const;
        bool IsNeeded() const;  // also out of sight
        void LetItemGo();
    };

    ChatMessageItem* AddRow(MessageData data, bool isHistory);
    void MakeRoom();
    void MakeItem(Row& row);
    const Template* GetMessageItemPrefab(const MessageData& data) const;
    void UpdateMessageData(MessageData& data) const;
    void DeleteRow(ChatMessageItem& item);
    void FollowReader();
    void MarkUnread();
    void RememberSeen();
    void RefreshItems();  // the view stays where it is
    float HeightOutOfSight() const;
    bool IsAtEnd() const;
    bool IsPageInSight() const;
    void GlideDown();
    void ShowRowsInSight();

    Ref<ScrollView> _scroll;
    Ref<ChatDividers> _dividers;
    Ref<SceneObject> _emptyPanel;
    float _spacing = 0;  // between rows, and at both ends
    AssetRef<Template> _textRow, _myTextRow, _stickerRow, _myStickerRow, _eventRow;
    AssetRef<Template> _giftRow, _myGiftRow, _passRow, _myPassRow;

    Service<IChatApi> _chatApi;
    Service<MyTeam> _myTeam;
    Service<TeamMembership> _membership;
    Service<DynamicTexts> _texts;
    Service<Clock> _clock;

    std::vector<std::unique_ptr<Row>> _rows;             // from the top
    std::unordered_map<std::string, Row*> _messageRows;  // by message id
    float _viewHeight = 0;
    bool _isFilled = false, _isBeingRead = false, _wasAtEnd = true;
    Motion _glide;
};
