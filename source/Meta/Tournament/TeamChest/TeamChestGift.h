#pragma once
#include "Engine/Draw/Pictures/Picture.h"
#include "Engine/Scene/Component.h"
#include "Engine/Tasks/Task.h"
#include "Framework/Bank/BankItem.h"

class AudioPlayer;
class Image;
class ITournamentApi;
class Scrivo;
class Template;
class TournamentPrizes;

// One chest on the team's bar: out of reach, ready or opened. A tap on its Button shows what is in it.
class TeamChestGift : public Component
{
public:
    void SetItemData(int itemScore, bool opened, std::vector<BankItem> gifts);
    void ShowScore(int currentScore);
    bool IsReady() const { return _isReached && !_opened; }
    Task<bool> ClaimGift();  // false when the server did not open it

    void Created() override;
    void Fields(FieldList& f) override;

private:
    void ShowState();

    int _index = 0;  // as the server counts the chests
    Ref<Image> _imgIcon;
    PictureRef _closedSprite, _claimedSprite;
    Ref<Scrivo> _txtScore;
    Ref<SceneObject> _readyPanel, _claimPanel, _toastPlace;
    AssetRef<Template> _toast;
    AssetRef<AudioPlayer> _readySound, _openSound;
    float _delayBetweenItems = 0.2f;  // seconds

    Service<ITournamentApi> _tournamentApi;
    Service<TournamentPrizes> _prizes;

    int _itemScore = 0;
    bool _isReached = false, _opened = false;
    std::vector<BankItem> _gifts;
};
