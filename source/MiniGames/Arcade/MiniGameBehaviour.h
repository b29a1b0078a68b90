#pragma once
#include "Common/Analytics/Reports/ReportRecords.h"
#include "MiniGames/Arcade/Dialogs/MiniGameReplayDialog.h"
#include "MiniGames/Arcade/Dialogs/MiniGameTryAgainDialog.h"
#include "MiniGames/Arcade/MiniGameCatalogue.h"

class IBankApi;
class MiniGamesCollection;
class ProgressionDataManager;
struct IOnlineTime;

enum class MiniGameType : uint8_t { LevelBase, Endless };  // the catalogue's prize; the score, of each of its items
const NameTable& NamesOf(MiniGameType);

// The base of a game's main component: the score of a run, its prize and report, and the dialog at its end.
class MiniGameBehaviour : public Component
{
public:
    MiniGameType GameType = MiniGameType::LevelBase;
    int Record = 0;  // the score of this run
    int SpecialCollectable = 0;
    std::string SpecialBankId;    // what the special items pay into
    std::string LostDescription;  // the key of what the replay dialog says

    virtual AddressableLoader GetThumbnail() const { return {}; }  // a template for the replay dialog
    virtual void Retry();                                          // a new run; overrides call it first
    virtual void AddScore(int score) { Record += score; }
    virtual void Stayed() {}  // the player was asked whether to leave, and goes on

    // A run ends once: further calls do nothing until Retry. They end when the dialog is open.
    Task<> PlayLost();      // offers another run
    Task<> PlayTryAgain();  // pays, and leads back to the menu
    Task<> PlayWin() { return PlayTryAgain(); }
    bool HasEnded() const { return _hasEnded; }
    bool IsUndecided() const { return !_hasEarnedPrize && !_hasEnded; }
    bool IsPrizeDue() const { return _hasEarnedPrize && !_hasEnded; }

    void Fields(FieldList& f) override;

protected:
    MiniGamesCollection& Collection() const { return *_collection; }

    // The run is over, and its end is shown for a moment before PlayTryAgain. Leaving then leads to the prize, and the
    // wallet has it already, should the program end.
    void EarnPrize();

    // The report of the run. A game that times its runs calls the two, and fills in what else it knows.
    MiniGameAnalyticsData AnalyticsData;
    void StartReport();
    void EndReport();

private:
    void SetPrize();

    Service<MiniGamesCollection> _collection;
    Service<const MiniGameData> _miniGameData;
    Service<MiniGameReplayDialog::Factory> _replayDialog;
    Service<MiniGameTryAgainDialog::Factory> _tryAgainDialog;
    Service<ProgressionDataManager> _progression;
    Service<MiniGameVisit> _visit;
    Service<IBankApi> _bankApi;
    Service<const IOnlineTime> _onlineTime;
    std::vector<BankItem> _prizes;
    int64_t _startTime = 0;  // Unix seconds
    bool _hasEarnedPrize = false, _hasEnded = false;
};
