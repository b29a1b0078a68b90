#pragma once
#include "MiniGames/Arcade/MiniGameBehaviour.h"
#include "MiniGames/WitchYouSaw/WitchYouSawData.h"

class AudioPlayer;
class EffectableButton;
class Group;
class MiniGameFrame;
class ScoreLine;

// A game of memory: some figures stand on a stage until the curtain falls, and the player tells who was there.
class WitchYouSaw : public MiniGameBehaviour
{
public:
    bool DidntSaw = false;  // always asks who was not there, instead of in some rounds

    void Retry() override;
    void Started() override { Retry(); }
    void Fields(FieldList& f) override;

private:
    Task<> NextRound();
    void Ask(const WitchYouSawDeal& deal, bool didntSaw);
    Task<> OnAnswered(EffectableButton& button);
    Task<> OnAnsweredWrong(EffectableButton& button);

    WitchYouSawData _data;
    std::vector<Ref<Image>> _images;
    Ref<Group> _curtain, _buttonsHolder;
    std::vector<Ref<EffectableButton>> _buttons;
    Ref<SceneObject> _sawQuestion, _didntSawQuestion;
    Ref<ScoreLine> _txtRound;
    AssetRef<AudioPlayer> _rightSound, _wrongSound, _curtainSound;

    Service<MiniGameFrame> _frame;
    Service<Random> _random;
    int _round = 0;          // rounds started in this run
    bool _isAsking = false;  // the answers can be seen, and none has been given
    Motion _buttonsFade;
};
