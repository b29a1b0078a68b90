#pragma once
#include "Common/Dialogs/Spawnable.h"
#include "Framework/Bank/BankItem.h"

class Button;
class DynamicTexts;
class FlightTargets;
class LoadingPanel;
class Scrivo;
class Timeline;
class TournamentChestItem;

// The chest that every feature gives its prizes in: it drops in and rattles, bursts open at a tap, and at the next tap
// the prizes fly to their counters. Open it with GameRewardAnimations::ShowChestDialog.
class TournamentChestDialog : public SpawnableComponent
{
public:
    void SetRewardTextKey(const std::string& key);
    Task<> SetDialogData(std::vector<BankItem> prizes);  // ends when the last prize has flown

    void Fields(FieldList& f) override;
    void Actions(ActionList& a) override;

private:
    void LoadRewardItems(const std::vector<BankItem>& prizes);
    void ShowItems();
    Task<> Claim();

    Ref<SceneObject> _gridParent;
    AssetRef<Template> _chestRow, _chestItem;
    Ref<SceneObject> _mouth;  // where the prizes come out
    Ref<Timeline> _startAnim, _loopAnim, _open8Anim, _claim8Anim;
    Ref<Button> _btnNextStep;
    Ref<Scrivo> _txtReward;
    bool _showStartAnim = true;

    Service<DynamicTexts> _dynamicTexts;
    Service<FlightTargets> _targets;
    Service<LoadingPanel> _loading;

    std::vector<Ref<TournamentChestItem>> _chestItems;
};
