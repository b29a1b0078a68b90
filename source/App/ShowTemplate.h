#pragma once
#include "Engine/Tasks/Task.h"
#include <string>

class Scope;

constexpr double ShowSeconds = 6;  // until the template stands still, in any of its scenes

// Shows any template, for --show: alone when it needs no more than the project's services, else over the menu or a
// level, whichever has what it needs.
Task<> ShowTemplate(Scope& project, std::string address);
