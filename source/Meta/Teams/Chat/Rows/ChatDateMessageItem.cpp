#include "Meta/Teams/Chat/Rows/ChatDateMessageItem.h"

#include "Common/Text/Scrivo.h"
#include "Common/Toolkit/TimeUtility.h"

void ChatDateMessageItem::SetItemData(LocalTime date) { _txtDate->SetText(_timeUtility->GetDateString(date)); }
