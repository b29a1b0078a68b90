#pragma once
#include "Engine/Base/Log.h"
#include "Engine/Tasks/FrameLoop.h"
#include "Engine/Tasks/Task.h"
#include "Engine/Tasks/TimeFactor.h"
#include "Engine/Tasks/Waits.h"
