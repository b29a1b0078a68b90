#include "Engine/Web/Device.h"
#include "Engine/Tasks/Loop.h"
#include "Engine/Tasks/Waits.h"
#include "Engine/Web/Web.h"
#include <random>

namespace
{
constexpr std::string_view GuidForm = "xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx";
constexpr std::string_view GuidDigits = "0123456789abcdef";

bool IsGuid(std::string_view text)
{
    return std::ranges::equal(text, GuidForm, [](char letter, char form) {
        return form == '-' ? letter == '-' : GuidDigits.find(letter) != GuidDigits.npos;
    });
}
}  // namespace

std::string NewGuid()
{
    std::random_device random("/dev/urandom");
    std::string guid(GuidForm);
    for (char& letter : guid)
    {
        if (letter == 'x') letter = GuidDigits[random() % 16];
        else if (letter == 'y') letter = GuidDigits[8 + random() % 4];
    }
    return guid;
}

Device::Device(Files& files, const Web& web, Topic<PageRequested>& pages, AppIdentity app, std::string startLink)
    : _files(files), _web(web), _pages(pages), _app(std::move(app)), _startLink(std::move(startLink))
{}

std::string Device::Id(const std::string& last)
{
    if (!_id.empty()) return _id;
    const Path file = _files.Data() / "device-id";
    if (std::optional<Bytes> kept = _files.Read(file)) return _id = IsGuid(*kept) ? *kept : UnknownId;

    std::string fresh = IsGuid(last) ? last : NewGuid();
    _files.Write(file, fresh);  // first: an account under an id that is not kept would be lost
    return _id = fresh;
}

bool Device::IsOnline() const { return !_web.IsUnplugged; }

void Device::Open(std::string address) { _pages.Publish({std::move(address)}); }

static Path LinkFile(const Path& data) { return data / "opened-link"; }

void Device::HandOverLink(const Path& dataOfRunningGame, const std::string& link)
{
    Files(dataOfRunningGame, {}).Write(LinkFile(dataOfRunningGame), link);
}

void Device::Start() { DeliverLinks().Forget(); }

Task<> Device::DeliverLinks()
{
    constexpr double Pause = 1;  // seconds
    co_await NextFrame(Life());
    if (!_startLink.empty()) Links.Publish({_startLink});
    while (true)
    {
        co_await RealDelay(Pause, Life());
        const Path file = LinkFile(_files.Data());
        const std::optional<Bytes> link = _files.Read(file);
        if (!link) continue;
        _files.Delete(file);
        Links.Publish({*link});
    }
}
