#include "Meta/Teams/Chat/Rows/ChatStickerMessageItem.h"

#include "Engine/Data/Fields.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Interface/Image.h"
#include "Meta/Teams/Chat/StickerTable.h"

void ChatStickerMessageItem::SetItemData(MessageData data)
{
    ChatMessageItem::SetItemData(std::move(data));
    _imgSticker->Shown = _stickers->GetSticker(ContentAsNumber().value_or(0));
    _imgSticker->SetEnabled(bool(_imgSticker->Shown));  // without a picture it would draw a plain field
    _screen->Expect(_imgSticker->Owner(), {});          // a row of the history stays hidden until it is scrolled to
}

void ChatStickerMessageItem::Fields(FieldList& f)
{
    ChatMessageItem::Fields(f);
    f.FIELDS(_imgSticker);
}
