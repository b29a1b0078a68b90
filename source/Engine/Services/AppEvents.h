#pragma once
#include "Engine/Tasks/Task.h"
#include <string>

class Scope;

// The app went to the background, and came back.
struct AppPaused
{};
struct AppResumed
{};

struct FocusChanged
{
    bool HasFocus = false;
};

// The window shows the page in the system's browser.
struct PageRequested
{
    std::string Address;
};

// The program ends. Receivers may hand over what must be finished first; it gets two seconds.
struct AppQuitting
{
    void Finish(Task<> task) const { _tasks->push_back(std::move(task)); }

private:
    friend Task<> AnnounceQuitting(Scope& project);
    std::shared_ptr<std::vector<Task<>>> _tasks = std::make_shared<std::vector<Task<>>>();
};

void AddAppEvents(Scope& project);

// Tells everybody; ends when what they handed over has ended. The window steps the loop until then, 2 s at most.
Task<> AnnounceQuitting(Scope& project);
