#pragma once
#include "Common/Network/NetworkCaller.h"
#include "Engine/Services/Service.h"
#include "Framework/Prize/PendingPrizeDTO.h"

class FlightTargets;
class GameRewardAnimations;
class IBankApi;
class LoadingPanel;
class OfflineDataValidator;
class TournamentDialog;

// The end of every claim: the tournament's page makes way for its chests, and goes when they are empty. The server has
// granted the prizes by then. A service of the menu.
class TournamentPrizes : public Object
{
public:
    struct Chest
    {
        std::string Name;  // as assets/rewards/flights lists it
        std::vector<BankItem> Items;
    };

    // The server may have paid also when its answer was lost and the player has given up.
    template <class Call, class Answer = std::invoke_result_t<Call>>
    Answer Claim(Call call, ConnectionType connectionType = ConnectionType::ForceRetryCancel)
    {
        const auto answer = co_await _networkCaller->Invoke(std::move(call), connectionType);
        if (!answer.IsFault()) FetchGranted();
        co_return answer;
    }

    // The prizes are put into the wallet here, without telling the server again. Empty chests are left out.
    Task<> Collect(TournamentDialog& dialog, PendingPrizeDTO prize, std::string reason, std::string chestName);
    Task<> Collect(TournamentDialog& dialog, std::vector<Chest> chests, std::string reason);
    void FetchGranted();  // takes over the server's wallet, which alone knows of such prizes

private:
    Task<> Hide(TournamentDialog& dialog);
    Task<> OpenChests(TournamentDialog& dialog, std::vector<Chest> chests);

    Service<NetworkCaller> _networkCaller;
    Service<IBankApi> _bank;
    Service<OfflineDataValidator> _validator;
    Service<GameRewardAnimations> _rewards;
    Service<FlightTargets> _targets;
    Service<LoadingPanel> _loading;
};
