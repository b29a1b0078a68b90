#pragma once
#include "Engine/Base/Ref.h"
#include "Framework/Chat/MessageData.h"
#include "Meta/Teams/Chat/Rows/ChatMessageItem.h"
#include <string>

class Button;
class Scrivo;

// What somebody has written, in a bubble.
class ChatTextMessageItem : public ChatMessageItem
{
public:
    void SetItemData(MessageData data) override;
    void OnMessageUpdated(const std::string& newContent) override;

    void Created() override;
    void Fields(FieldList& f) override;

private:
    Ref<Scrivo> _txtMessage;
    Ref<Button> _btnEdit;  // only on the player's own
};
