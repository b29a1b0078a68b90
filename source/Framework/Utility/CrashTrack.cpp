#include "Framework/Utility/CrashTrack.h"
#include "Engine/Base/Log.h"
#include <array>
#include <chrono>
#include <csignal>
#include <cstring>
#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>
#include <fcntl.h>
#include <unistd.h>

namespace
{
constexpr int Signals[] = {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT};
struct sigaction Before[std::size(Signals)];
constexpr int MostCalls = 64;
int Report = -1;  // opened beforehand: a dying process can only write

struct Marks;
constinit thread_local const Marks* OfThisThread = nullptr;  // none: it has no marks yet, and making them takes memory
constinit const Marks* OfMainThread = nullptr;

struct Marks
{
    int Current = 0;
    std::array<std::string, CrashTrack::MaxTraces> Ring;
    std::string Text;

    Marks() { OfThisThread = this; }
    ~Marks() { OfThisThread = nullptr; }

    void Put(std::string mark)
    {
        using namespace std::chrono;
        Ring[Current] = std::move(mark);
        std::string text =
            "TS:" + std::to_string(duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count());
        text += "\nCM: " + std::to_string(Current);
        for (size_t i = 0; i < Ring.size(); ++i) text += "\nST" + std::to_string(i) + " :\n" + Ring[i];
        Text = std::move(text);
        Current = (Current + 1) % CrashTrack::MaxTraces;
    }
};

Marks& Mine()
{
    thread_local Marks marks;
    return marks;
}

void Append(std::initializer_list<std::string_view> texts)
{
    for (std::string_view text : texts) [[maybe_unused]]
        ssize_t done = write(Report, text.data(), text.size());
}

// The heap may be what is broken, or locked by this very thread: nothing here may use it.
void WriteReport(int signal)
{
    if (Report >= 0)
    {
        Append({"Signal: ", sigabbrev_np(signal), "\n"});
        if (OfThisThread && OfThisThread != OfMainThread) Append({"\nThread that crashed\n", OfThisThread->Text, "\n"});
        if (OfMainThread) Append({"\nMain thread\n", OfMainThread->Text, "\n"});
        Append({"\nCalls\n"});
        void* calls[MostCalls];
        backtrace_symbols_fd(calls, backtrace(calls, MostCalls), Report);
    }
    raise(signal);  // its usual end follows: the handler was for one time
}

// "PlayDialog::StartLevel(int)" becomes "PlayDialog.StartLevel"; none for what is not the game's own.
std::string OwnMethod(void* address)
{
    Dl_info place{};
    if (!dladdr(address, &place) || !place.dli_sname) return "";
    if (std::string_view file = place.dli_fname; file.starts_with("/lib") || file.starts_with("/usr/lib")) return "";
    int status = 0;
    std::unique_ptr<char, decltype(&std::free)> text(
        abi::__cxa_demangle(place.dli_sname, nullptr, nullptr, &status), std::free);
    std::string name = text ? text.get() : place.dli_sname;
    name.resize(std::min(name.find('('), name.size()));
    if (name.starts_with("std::") || name.starts_with("__")) return "";
    if (size_t method = name.rfind("::"); method != name.npos)
    {
        name.replace(method, 2, ".");
        for (size_t i; (i = name.find("::")) != name.npos;) name.replace(i, 2, "+");
    }
    return name;
}
}  // namespace

CrashTrack::CrashTrack(Files& files, FrameLoop& loop)
    : _files(files), _loop(loop), _file(files.Data() / "crash.txt"), _self(std::make_shared<CrashTrack*>(this))
{
    std::error_code none;  // the last run ended well
    std::filesystem::rename(_file, files.Data() / "last-crash.txt", none);
    Write();
    OfMainThread = &Mine();
    void* call;
    backtrace(&call, 1);  // the first time takes memory
    for (size_t i = 0; i < std::size(Signals); ++i)
    {
        struct sigaction action
        {};
        action.sa_handler = WriteReport;
        action.sa_flags = int(SA_RESETHAND | SA_NODEFER);
        sigaction(Signals[i], &action, &Before[i]);
    }
}

CrashTrack::~CrashTrack()
{
    *_self = nullptr;
    OfMainThread = nullptr;
    for (size_t i = 0; i < std::size(Signals); ++i) sigaction(Signals[i], &Before[i], nullptr);
    close(std::exchange(Report, -1));
    std::error_code none;
    std::filesystem::remove(_file, none);
}

void CrashTrack::Set(std::string key, std::string value)
{
    if (!FrameLoop::IsMainThread())
        return _loop.Post([self = _self, key, value] {
            if (*self) (*self)->Set(key, value);
        });
    _values.insert_or_assign(std::move(key), std::move(value));
    Write();
}

void CrashTrack::Write()
{
    std::string text;
    for (const auto& [key, value] : _values) text += key + ": " + value + "\n";
    try
    {
        _files.Write(_file, text, Files::Flush::Later);
    }
    catch (const std::exception& error)  // the game can do without
    {
        return Log::Warning("A crash will not be reported: {0}", error.what());
    }
    int before = std::exchange(Report, open(_file.c_str(), O_WRONLY | O_APPEND | O_CLOEXEC));
    if (before >= 0) close(before);
}

void CrashTrack::SetMethod()
{
    void* calls[19];
    int count = backtrace(calls, std::size(calls)), lines = 0;
    std::string mark;
    for (int i = 0; i < count && lines < MaxStack; ++i)
    {
        const std::string method = OwnMethod((char*)calls[i] - 1);
        // The sanitizers put a backtrace of their own into the program.
        if (method.empty() || method == "backtrace" || method == "CrashTrack.SetMethod") continue;
        mark += std::to_string(++lines) + ": " + method + "\n";
    }
    Mine().Put(std::move(mark));
}

void CrashTrack::SetMethod(std::string_view method) { Mine().Put(std::string(method)); }
std::string_view CrashTrack::ThreadData() { return Mine().Text; }
void CrashTrack::ForceCrashNative() { std::abort(); }
