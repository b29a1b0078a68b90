#pragma once
#include "App/Career/CareerDiary.h"
#include "Engine/Services/Service.h"
#include "Framework/Bank/UserWallet.h"

class Scope;

// Watches one run of the game, frame by frame, for progress and prizes that are lost or doubled. What it finds is
// logged as an error, which fails the career. A service of the project's scope.
class CareerAudit : public Object
{
public:
    CareerAudit(Scope& project, CareerDiary& diary);

    int Progress() const;  // won warm-ups, levels and stages, by the wallet
    Task<> ReadServerWallet();
    std::string WalletDifferences() const;  // between the device's and the one that was read; empty: none
    static std::string DifferencesOf(const Amounts& device, const Amounts& server);

private:
    void CheckFrame();
    void CheckProgress();
    void CheckTakeOver();
    void CheckPrizes();

    Scope& _project;
    CareerDiary& _diary;
    const UserWallet& _wallet;
    SyncUserWallet _serverWallet;
    bool _isLoaded = false;
    std::optional<Amounts> _devicesOwn;                   // the wallet, until the server's takes its place
    std::map<std::string, std::string> _prizesOfLastRun;  // as in the diary
};
