/*
 * Turns the command line into a Launch: each option is registered with a function that converts
 * its text and writes the result. Those functions hold a reference, so the launch must outlive the
 * CommandLine. Text that does not fit throws std::invalid_argument from the readers here.
 */
#include "App/Options.h"
#include "App/Modes.h"
#include "App/Networking.h"
#include "Engine/Base/CommandLine.h"

// The first x divides the text: "720x1280" has it at index 3, which gives 720 and 1280. Each side
// may be 16 to 8192, both included.
Vector2 ReadScreenSize(const std::string& text)
{
    const size_t cross = text.find('x');
    Vector2 size;
    if (cross != text.npos)
        size = {float(CommandLine::Number(text.substr(0, cross))), float(CommandLine::Number(text.substr(cross + 1)))};
    if (size.X < 16 || size.Y < 16 || size.X > 8192 || size.Y > 8192)
        throw std::invalid_argument("a size is like 720x1280");
    return size;
}

UtcTime ReadDate(const std::string& text)
{
    // A clock of its own, set to UTC, keeps the machine's time zone out of the result. With an
    // offset, 2024-05-01T18:30+03:30 means 15:00 UTC.
    Clock inUtc;
    inUtc.Set(TimeZone{});
    const std::optional<UtcTime> date = inUtc.ReadIso(text);
    if (!date) throw std::invalid_argument("a date is like 2024-05-01 or 2024-05-01T18:30");
    return *date;
}

static void AddPlaying(CommandLine& options, Launch& launch)
{
    // This changes more than the window: ComposeProject also fixes the random seed, and
    // AddNetworking runs its server in process with a much shorter patience.
    options.Add("--headless", "", "plays without a window, as fast as it can", [&](auto&) { launch.Headless = true; });
    options.Add("--seconds", "N", "of play; else until the input has ended",
        [&](auto& text) { launch.Seconds = CommandLine::Number(text); });
    options.Add("--input", "FILE", "touches, one a line: 0.5 tap 360 1140 (drag, down, move, up, back, type)",
        [&](auto& text) { launch.Input = text; });
    // Asking for a picture implies a run without a window, as --headless does.
    options.Add("--picture", "FILE", "a PNG of the last frame", [&](auto& text) {
        launch.Picture = text;
        launch.Headless = true;
    });
    options.Add("--pictures", "FOLDER", "a PNG every second", [&](auto& text) {
        launch.Pictures = text;
        launch.Headless = true;
    });
    options.Add("--every", "SECONDS", "the time between those",
        [&](auto& text) { launch.PicturesEvery = CommandLine::Number(text); });
    options.Add("--size", "WxH", "of the screen, in pixels", [&](auto& text) { launch.Size = ReadScreenSize(text); });
    options.Add("--notch", "PIXELS", "at the top of the screen, to keep clear of",
        [&](auto& text) { launch.Notch = float(CommandLine::Number(text)); });
    // Left empty when absent, which makes ComposeProject ask PreLoad::LoadLocale.
    options.Add("--language", "fa|en", "else Persian in Iran, English elsewhere", [&](auto& text) {
        if (text != "fa" && text != "en") throw std::invalid_argument("the language is fa or en");
        launch.Language = text;
    });
    options.Add("--data", "FOLDER", "keeps the player's progress here", [&](auto& text) { launch.Data = text; });
    options.Add("--now", "DATE", "the clock begins here, such as 2024-05-01T18:30",
        [&](auto& text) { launch.Now = ReadDate(text); });
    // Kept as typed; the amounts are not checked here.
    options.Add("--wallet", "AMOUNTS", "a new player begins with these, such as Level=30,Coin=50",
        [&](auto& text) { launch.Wallet = text; });
}

void AddOptions(CommandLine& options, Launch& launch)
{
    AddPlaying(options, launch);
    AddNetworkOptions(options, launch);
    AddModes(options, launch);
}
