#pragma once
#include "Engine/Scene/Component.h"
#include "Engine/Tasks/Task.h"

#include <functional>

// For what depends on the date: a window that stays open overnight, without a network, hears of no new day.
Task<> EachMinute(Component& widget, std::function<void()> look);
