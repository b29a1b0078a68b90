#pragma once
#include "Engine/Base/Ref.h"
#include "Framework/Chat/MessageData.h"
#include "Meta/Teams/Chat/Rows/ChatMessageItem.h"
#include <string>
#include <string_view>

class DynamicTexts;
class Language;
class Text;

// A line that tells who has come or gone.
class ChatUserEventMessageItem : public ChatMessageItem
{
public:
    void SetItemData(MessageData data) override;

    void Fields(FieldList& f) override;

private:
    void ShowEvent();
    std::string Sentence(const char* key, const std::string& first, const std::string& second, bool isColoured) const;
    std::string Shaped(std::string_view piece) const;

    Ref<Text> _txtMessage;  // with markup, and without a Scrivo: each piece is shaped by itself

    Service<DynamicTexts> _texts;
    Service<Language> _language;

    UserEventData _eventData;
};
