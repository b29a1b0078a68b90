#pragma once
#include "Common/Menu/DialogFlows.h"
#include "Engine/Draw/Pictures/Picture.h"
#include "Engine/Motion/Motion.h"

class Image;
class Scrivo;

// The foot of a tournament's page when there is something to take, or only the end to acknowledge.
class ClaimPanel : public Component
{
public:
    void OnClaim(TaskAction claim);  // the button is deaf while it runs

    void ShowReadyChest();                     // a chest of the team waits to be opened
    void ShowResult(int rank, bool hasPrize);  // rank 0: the player has none
    void Leave();                              // before the player's eyes
    void Hide();

    void Fields(FieldList& f) override;

private:
    void ShowButton(bool hasPrize);
    void Move(bool comes);

    Ref<Button> _btnClaim;
    Ref<SceneObject> _claimObj, _continueObj;  // the button's two captions
    Ref<SceneObject> _rankPanel, _prizePanel, _betterLuckPanel, _readyPanel;
    Ref<Scrivo> _txtRank;
    Ref<Image> _imgPrize;
    std::vector<PictureRef> _prizeSprites;  // by rank

    Motion _moving;
};
