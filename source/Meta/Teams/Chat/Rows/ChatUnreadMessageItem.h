#pragma once
#include "Common/Text/Scrivo.h"
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"

class DynamicTexts;
class Language;

// The line above the first message that the player has not seen yet.
class ChatUnreadMessageItem : public Component
{
public:
    void SetItemData(int count);

    void Fields(FieldList& f) override { f.FIELDS(_txtUnreadMessage); }

private:
    Ref<Scrivo> _txtUnreadMessage;
    Service<DynamicTexts> _texts;
    Service<Language> _language;
};
