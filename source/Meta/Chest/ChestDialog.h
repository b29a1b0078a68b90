#pragma once
#include "Common/Dialogs/Spawnable.h"
#include "Meta/Rewards/Chest/TournamentChestDialog.h"

// The star chest on the whole screen. The shared prize chest on the same object plays the opening.
class ChestDialog : public MonoSpawnableAsync<ChestDialog>
{
public:
    // Ends when the player has opened it and the last prize has flown.
    Task<> OpenChest(std::vector<BankItem> prizes)
    {
        return Owner().Get<TournamentChestDialog>().SetDialogData(std::move(prizes));
    }
};
