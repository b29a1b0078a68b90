#include "Engine/Base/Log.h"
#include <atomic>
#include <cstdio>
#include <mutex>

namespace
{

struct Listeners
{
    std::mutex Guard;
    std::vector<LogWatch*> Watches;
    bool IsOff = false;
    std::atomic<bool> HasListeners = true;

    void Update() { HasListeners = !IsOff || !Watches.empty(); }
};

Listeners& All()
{
    static Listeners& all = *new Listeners;  // never freed: the last lines come from the very end
    return all;
}

}  // namespace

bool Log::HasListeners() { return All().HasListeners; }

void Log::Put(LogLevel level, std::string text)
{
    static constexpr const char* Names[] = {"info", "warning", "error"};
    Listeners& all = All();
    std::lock_guard lock(all.Guard);
    if (!all.IsOff) std::fprintf(stderr, "%s: %s\n", Names[size_t(level)], text.c_str());
    for (LogWatch* watch : all.Watches) watch->Lines.push_back({level, text});
}

void Log::Exception(std::exception_ptr error, std::string_view doing)
{
    if (!error) return;  // as a cancelled task has it
    try
    {
        std::rethrow_exception(error);
    }
    catch (const Cancelled&)
    {}
    catch (...)
    {
        Error("{0}: {1}", doing, Describe(error));
    }
}

void Log::Exception(const std::exception& error, std::string_view doing)
{
    Error("{0}: {1}: {2}", doing, TypeName(typeid(error)), error.what());
}

void Log::Off()
{
    std::lock_guard lock(All().Guard);
    All().IsOff = true;
    All().Update();
}

LogWatch::LogWatch()
{
    std::lock_guard lock(All().Guard);
    All().Watches.push_back(this);
    All().Update();
}

LogWatch::~LogWatch()
{
    std::lock_guard lock(All().Guard);
    std::erase(All().Watches, this);
    All().Update();
}

std::string LogWatch::Faults() const
{
    std::lock_guard lock(All().Guard);
    std::string text;
    for (const LogLine& line : Lines)
        if (line.Level != LogLevel::Info) text += line.Text + "\n";
    return text;
}
