#include "Engine/Services/AppEvents.h"
#include "Engine/Services/Scope.h"
#include "Engine/Services/Topic.h"

void AddAppEvents(Scope& project)
{
    project.AddTopics<AppPaused, AppResumed, FocusChanged, PageRequested, AppQuitting>();
}

Task<> AnnounceQuitting(Scope& project)
{
    AppQuitting quitting;
    try
    {
        project.Get<Topic<AppQuitting>>().Publish(quitting);
    }
    catch (...)  // the others still finish
    {
        Log::Exception(std::current_exception(), "quitting");
    }
    co_await All(std::exchange(*quitting._tasks, {}));
}
