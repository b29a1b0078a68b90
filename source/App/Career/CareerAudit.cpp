#include "App/Career/CareerAudit.h"
#include "Engine/Services/Scope.h"
#include "Framework/Bank/BankDef.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Network/NetworkSettings.h"
#include "Framework/Offline/OfflineDataValidator.h"
#include "Framework/Teams/MyTeam.h"
#include "Server/Hosting/InProcessServer.h"
#include <set>

std::string CareerAudit::DifferencesOf(const Amounts& device, const Amounts& server)
{
    std::set<std::string> ids;
    for (const Amounts* wallet : {&device, &server})
        for (const auto& [id, amount] : *wallet) ids.insert(id);
    ids.erase("HelpsReceived");  // counted by the server when teammates help; the device learns it at its next start
    std::string differences;
    for (const std::string& id : ids)
        if (device.Or(id, 0) != server.Or(id, 0))
            differences += Format("the wallet has {0}={1}, the server {2}. ", id, device.Or(id, 0), server.Or(id, 0));
    return differences;
}

// Whether the items of this request are given once for something that the player has achieved.
static bool IsPrizeRequest(const Server::InProcessServer::Received& call)
{
    constexpr std::string_view Reasons[] = {"\"claim_", "\"gift\"", "\"join_tournament\"", "\"level_win\""};
    return call.Name == "generic_source" &&
           std::ranges::any_of(Reasons, [&](auto reason) { return call.Payload.find(reason) != std::string::npos; });
}

CareerAudit::CareerAudit(Scope& project, CareerDiary& diary)
    : _project(project), _diary(diary), _wallet(project.Get<UserWallet>()), _prizesOfLastRun(diary.Prizes)
{
    project.Loop().Every(FrameLoop::Hook::Incoming, Life(), [this] { CheckFrame(); });
}

int CareerAudit::Progress() const
{
    return _wallet[BankId::TutorialLevel] + _wallet[BankId::Level] + _wallet[BankId::Crown];
}

void CareerAudit::CheckFrame()
{
    _diary.SetTime(_project.Get<Clock>().Utc());
    CheckPrizes();
    if (_wallet.Wallet().empty()) return;
    CheckProgress();
    if (_project.Get<IsOffline>()) CheckTakeOver();
}

void CareerAudit::CheckProgress()
{
    const int progress = Progress();
    if (progress < _diary.Progress) Log::Error("The progress went back from {0} to {1}", _diary.Progress, progress);
    if (!std::exchange(_isLoaded, true))
    {
        // A kill may have come between a winning move and the career's count of it.
        if (progress > _diary.Won + 1) Log::Error("{0} wins have become {1}", _diary.Won, progress);
        _diary.Won = progress;
    }
    if (std::exchange(_diary.Progress, progress) != progress) _diary.Save();
}

// After a start the server's wallet replaces the device's, which would hide any difference from a later comparison.
void CareerAudit::CheckTakeOver()
{
    if (!_project.Get<OfflineDataValidator>().IsDone()) _devicesOwn = _wallet.Wallet();
    else if (std::optional<Amounts> own = std::exchange(_devicesOwn, std::nullopt))
    {
        const SyncUserWallet& server = _project.Get<SyncUserWallet>();
        // So soon after a start the device may not yet have added the hearts that grew back overnight, nor dropped
        // those that only last month's pass had room for. And a member's start may pay for an old team chest without a
        // word.
        const int hearts = server[BankId::Heart];
        if (hearts >= _project.Get<BankDef>().Currencies.at(BankId::Heart).MaxCapacity) (*own)[BankId::Heart] = hearts;
        const bool isMember = _project.Get<MyTeam>().HasTeam();
        for (const auto& [id, amount] : server.Wallet)
            if (isMember || id == BankId::Heart) (*own)[id] = std::max(own->Or(id, 0), amount);
        const std::string differences = DifferencesOf(*own, server.Wallet);
        if (!std::exchange(_diary.MayBeGranted, false) && !differences.empty())
            Log::Error("With all queues sent, {0}", differences);
    }
}

// A prize that was paid but not marked as paid would be claimed again after the next start, before the next level.
void CareerAudit::CheckPrizes()
{
    auto* server = _project.Find<Server::InProcessServer>();
    if (!server || server->Calls.empty()) return;
    for (const auto& call : std::exchange(server->Calls, {}))
    {
        const bool beginsLevel = call.Payload.find("\"play_start\"") != std::string::npos;
        if (!beginsLevel && !IsPrizeRequest(call)) continue;
        if (auto paid = _prizesOfLastRun.find(call.Payload);
            paid != _prizesOfLastRun.end() && paid->second != call.RequestId)
            Log::Error("A prize was paid twice: {0}", call.Payload);
        if (beginsLevel) _diary.Prizes = _prizesOfLastRun = {};
        else _diary.Prizes[call.Payload] = call.RequestId;
        _diary.Save();
    }
}

Task<> CareerAudit::ReadServerWallet()
{
    _serverWallet.Clear();
    co_await _project.Get<IStorageSync>().OnlineGet(_serverWallet);
}

std::string CareerAudit::WalletDifferences() const
{
    if (_serverWallet.Wallet.empty()) return "the server's wallet cannot be read";
    return DifferencesOf(_wallet.Wallet(), _serverWallet.Wallet);
}
