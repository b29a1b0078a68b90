#pragma once
#include "Engine/Data/Files.h"
#include "Engine/Data/OrderedMap.h"
#include "Engine/Tasks/FrameLoop.h"

// What shall stand in a crash report: named values, and for every thread its ten latest marks. They are written to
// "crash.txt" in the data folder; after a run that did not end well the next one keeps it as "last-crash.txt". Never
// give it tokens or players' texts.
class CrashTrack : public Object
{
public:
    static constexpr int MaxStack = 3;    // calls kept of one mark
    static constexpr int MaxTraces = 10;  // marks kept of one thread

    CrashTrack(Files& files, FrameLoop& loop);
    ~CrashTrack();

    void Set(std::string key, std::string value);  // from any thread; from another one in the next frame
    [[gnu::noinline]] static void SetMethod();     // marks where it is called from
    static void SetMethod(std::string_view method);
    static std::string_view ThreadData();  // of this thread, as it is reported

    [[noreturn]] static void ForceCrashNative();  // to see that reports arrive

private:
    void Write();
    Files& _files;
    FrameLoop& _loop;
    OrderedMap<std::string, std::string> _values;
    Path _file;
    std::shared_ptr<CrashTrack*> _self;  // for calls on their way from other threads
};
