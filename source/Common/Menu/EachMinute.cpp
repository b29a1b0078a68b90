#include "Common/Menu/EachMinute.h"

#include "Engine/Tasks/Waits.h"

Task<> EachMinute(Component& widget, std::function<void()> look)
{
    while (true)
    {
        co_await Delay(60, widget.Life());
        look();
    }
}
