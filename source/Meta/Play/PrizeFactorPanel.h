#pragma once
#include "Engine/Scene/Component.h"
#include "Engine/Tasks/Task.h"
#include "Framework/Bank/BankItem.h"

#include <optional>
#include <vector>

class Button;
class Countdown;
class DynamicTexts;
class LevelsData;
class MadnessLogic;
class Scrivo;
class UserWallet;
struct IOnlineTime;
struct MenuState;

// The play dialog's badge with the factor of the events' tokens: that of the level, doubled while a double prize runs.
class PrizeFactorPanel : public Component
{
public:
    void Started() override;
    void Fields(FieldList& f) override;

private:
    void SetPanelUI();
    Task<> ShowTimer(int64_t endTime);
    void ShowPrizePanel();
    std::optional<int64_t> DoubledUntil() const;
    int Factor() const;
    std::vector<BankItem> MultipliedTokens() const;

    Ref<SceneObject> _x2Obj, _panelTarget, _tokenBubble;
    Ref<SceneObject> _note, _coveredLine;  // the note hides that line whole, wherever the dialog's column has it
    Ref<Countdown> _timer;
    Ref<Scrivo> _txtFactor, _txtDesc;
    Ref<Button> _btnShowPanel;

    Service<UserWallet> _wallet;
    Service<const LevelsData> _levels;
    Service<const IOnlineTime> _time;
    Service<MadnessLogic> _madness;
    Service<const MenuState> _menuState;
    Service<DynamicTexts> _texts;
};
