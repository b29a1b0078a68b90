#pragma once
#include "Engine/Base/Ref.h"
#include "Framework/Chat/MessageData.h"
#include "Meta/Teams/Chat/Rows/ChatMessageItem.h"

class Image;
class Screen;
struct StickerTable;

// A sticker that somebody has sent.
class ChatStickerMessageItem : public ChatMessageItem
{
public:
    void SetItemData(MessageData data) override;

    void Fields(FieldList& f) override;

private:
    Ref<Image> _imgSticker;
    Service<StickerTable> _stickers;
    Service<Screen> _screen;
};
