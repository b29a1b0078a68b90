#pragma once
#include "Common/Text/Scrivo.h"
#include "Engine/Base/Clock.h"
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"

class TimeUtility;

// The line above the first message of a day.
class ChatDateMessageItem : public Component
{
public:
    void SetItemData(LocalTime date);

    void Fields(FieldList& f) override { f.FIELDS(_txtDate); }

private:
    Ref<Scrivo> _txtDate;
    Service<TimeUtility> _timeUtility;
};
