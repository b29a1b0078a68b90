#include "Meta/Teams/Chat/Rows/ChatUnreadMessageItem.h"

#include "Common/Text/DynamicTexts.h"
#include "Common/Text/FillIn.h"
#include "Common/Text/Scrivo.h"

void ChatUnreadMessageItem::SetItemData(int count)
{
    _txtUnreadMessage->SetText(FillIn(_texts->GetText("UnreadMessages", ""), _language->Number(count)));
}
