#include "Meta/Widgets/Avatars/ImageDownloader.h"

#include "Engine/Base/Clock.h"
#include "Engine/Base/Log.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Web/Web.h"

#include <algorithm>
#include <fcntl.h>
#include <sys/stat.h>

namespace
{
constexpr size_t MostCachedPictures = 1000, PicturesDeletedAtOnce = 100;

// A player can have several pictures, and change them: each address has a file of its own. The id comes from other
// players, so only its harmless characters go into the name.
std::string CacheNameOf(const std::string& address, const std::string& userId)
{
    uint64_t hash = 14695981039346656037ull;
    for (unsigned char c : userId + '\n' + address) hash = (hash ^ c) * 1099511628211ull;

    std::string name = userId.substr(0, 64);
    std::erase_if(name, [](unsigned char c) { return !std::isalnum(c) && c != '-'; });
    return Format("{0}_{1}", name, hash);
}

struct CacheTimes  // Unix seconds
{
    int64_t Written = 0, Read = 0;
};

CacheTimes CacheTimesOf(const Path& file)
{
    struct stat status = {};
    if (stat(file.c_str(), &status) != 0) return {};
    return {status.st_mtime, status.st_atime};
}

// Devices do not keep the time of reading reliably by themselves.
void SetCacheTimes(const Path& file, CacheTimes times)
{
    const timespec both[] = {{times.Read, 0}, {times.Written, 0}};
    utimensat(AT_FDCWD, file.c_str(), both, 0);
}

int64_t OneMonthAgo(const Clock& clock)
{
    using namespace std::chrono;
    const LocalTime now = clock.Local();
    const local_days today = floor<days>(now);
    year_month_day then = year_month_day(today) - months(1);
    if (!then.ok()) then = then.year() / then.month() / last;
    return UnixSeconds(clock.ToUtc(local_days(then) + (now - today)));
}
}  // namespace

Task<PictureRef> ImageDownloader::LoadImage(std::string address, std::string userId)
{
    if (address.empty()) co_return nullptr;

    const Path file = GetFilePath(CacheNameOf(address, userId));
    if (const std::optional<Bytes> cached = LoadCachedImage(file))
        if (PictureRef picture = Decode(*cached)) co_return picture;

    const std::optional<Bytes> bytes = co_await DownloadImage(std::move(address));
    if (!bytes) co_return nullptr;

    PictureRef picture = Decode(*bytes);
    if (picture) SaveImage(file, *bytes);
    else Log::Warning("The picture of the player {0} does not decode", userId);
    co_return picture;
}

std::optional<Bytes> ImageDownloader::LoadCachedImage(const Path& file)
{
    try
    {
        const int64_t written = CacheTimesOf(file).Written;
        if (written < OneMonthAgo(*_clock)) _files->Delete(file);

        std::optional<Bytes> bytes = _files->Read(file);
        if (!bytes)
        {
            Log::Info(std::filesystem::exists(SavePath()) ? "File does not exist" : "Directory does not exist");
            return std::nullopt;
        }
        SetCacheTimes(file, {written, UnixSeconds(_clock->Utc())});
        Log::Info("Loaded Data from: {0}", file.string());
        return bytes;
    }
    catch (const std::exception& error)
    {
        Log::Warning("Failed To Load Data from: {0}", file.string());
        Log::Warning("Error: {0}", error.what());
        return std::nullopt;
    }
}

Task<std::optional<Bytes>> ImageDownloader::DownloadImage(std::string address)
{
    WebRequest request;
    request.Method = "GET";
    request.Address = std::move(address);
    const WebAnswer answer = co_await _web->Send(std::move(request), Life());
    if (!answer.Ok())
    {
        Log::Warning("A player's picture cannot be fetched: {0} {1}", answer.Status, answer.Fault);
        co_return std::nullopt;
    }
    Log::Info("Success");
    co_return answer.Text;
}

void ImageDownloader::SaveImage(const Path& file, const Bytes& bytes)
{
    try
    {
        DeleteOldFiles();
        _files->Write(file, bytes);
        const int64_t now = UnixSeconds(_clock->Utc());
        SetCacheTimes(file, {now, now});
        Log::Info("Saved Data to: {0}", file.string());
    }
    catch (const std::exception& error)
    {
        Log::Warning("Failed To Save Data to: {0}", file.string());
        Log::Warning("Error: {0}", error.what());
    }
}

void ImageDownloader::DeleteOldFiles()
{
    const std::vector<FileInfo> cached = _files->List(SavePath());
    if (cached.size() < MostCachedPictures) return;

    std::vector<std::pair<int64_t, Path>> byLastUse;
    for (const FileInfo& file : cached) byLastUse.emplace_back(CacheTimesOf(file.Place).Read, file.Place);
    std::sort(byLastUse.begin(), byLastUse.end());
    for (size_t i = 0; i < PicturesDeletedAtOnce; ++i) _files->Delete(byLastUse[i].second);
}

PictureRef ImageDownloader::Decode(const Bytes& bytes) { return _screen->Decode(std::as_bytes(std::span(bytes))); }
