#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Framework/Bank/BankItem.h"

class DynamicTexts;
class MiniGameVisit;
class Scrivo;
class Template;
struct MiniGameResults;

// The prize of a run, which the wallet has already. Claiming leads back to the menu, where it flies to its counters.
class MiniGameTryAgainDialog : public AnimatedUIAsync<MiniGameTryAgainDialog>
{
public:
    struct Params
    {
        std::vector<BankItem> Prizes;
    };

    void Created() override;
    void Started() override;
    void Fields(FieldList& f) override;

private:
    Task<> ClaimPrize();

    Ref<Scrivo> _txtTitle, _txtClaim;
    std::vector<Ref<SceneObject>> _won;     // prizes, pictures and fanfare
    std::vector<Ref<SceneObject>> _missed;  // in their place after a run without a point
    std::string _missColour;
    Ref<SceneObject> _prizeBoard;
    AssetRef<Template> _prizeItem, _plusObj;
    Ref<Button> _btnClaim;

    const Params _params = Given();
    Service<MiniGameVisit> _visit;
    Service<MiniGameResults> _results;
    Service<const DynamicTexts> _texts;
};
