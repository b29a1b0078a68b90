#pragma once
#include "Engine/Tasks/Task.h"

class Scope;

// Does by touch whatever the lessons of a level ask for now, as an obedient player would. Ends when the board is free.
Task<> FollowLessons(Scope& level, CancelToken until);
