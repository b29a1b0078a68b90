#include "Meta/Teams/Chat/Rows/ChatTextMessageItem.h"

#include "Common/Text/Scrivo.h"
#include "Engine/Data/Fields.h"
#include "Engine/Draw/Text.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/Scene/SceneObject.h"
#include "Meta/Teams/Chat/Rows/ItemSizeFitter.h"
#include "Meta/Teams/Chat/TeamChatBoard.h"
#include "Meta/Teams/PlayerText.h"

void ChatTextMessageItem::Created()
{
    if (!_btnEdit) return;
    _btnEdit->AddListener(
        [this] {
            if (!Data().messageId.empty()) Board().EditRequested(*this);
        },
        Life());
}

void ChatTextMessageItem::SetItemData(MessageData data)
{
    ChatMessageItem::SetItemData(std::move(data));
    _txtMessage->SetText(PlayerText::Message(Data().content));

    // Lines begin where their own script does, whatever the language of the game.
    auto& text = _txtMessage->Owner().Get<Text>();
    const bool isMirrored = _txtMessage->Owner().Get<Rectangle>().IsMirroredInside();
    text.Align = text.RightToLeft == isMirrored ? Alignment::Left : Alignment::Right;
    Owner().Get<ItemSizeFitter>().FitSize();
}

void ChatTextMessageItem::OnMessageUpdated(const std::string& newContent)
{
    MessageData data = Data();
    data.content = newContent;
    SetItemData(std::move(data));
}

void ChatTextMessageItem::Fields(FieldList& f)
{
    ChatMessageItem::Fields(f);
    f.FIELDS(_txtMessage, _btnEdit);
}
