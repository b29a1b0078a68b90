#pragma once
#include "MiniGames/Arcade/MiniGameBehaviour.h"

class AudioPlayer;
class DynamicTexts;
class EffectableButton;
class MiniGameFrame;
class Random;
class ScoreLine;
class Scrivo;

// A game of memory: instruments play a tune, one note longer each round, and the player plays it back.
class PatternRepeaterManager : public MiniGameBehaviour
{
public:
    const std::vector<int>& Data() const { return _data; }  // the tune of this round, as indexes of the instruments
    bool IsListening() const { return !_playing; }          // it is the player's turn

    void Retry() override;
    void Started() override { StartRun().Forget(); }
    void Fields(FieldList& f) override;

private:
    Task<> StartRun();
    Task<> PlayPattern();
    Task<> OnPressed(int id);
    void PlayEffect(int id);
    void AddStep();
    void SetPlaying(bool playing);

    std::vector<Ref<EffectableButton>> _items;
    std::vector<Ref<Timeline>> _glows;  // one for each item
    AssetRef<AudioPlayer> _notes;       // a clip for each item
    AssetRef<AudioPlayer> _wrongSound;
    double _startDelay = 0.5, _delayPattern = 0.7;  // seconds
    Ref<ScoreLine> _txtScore;
    Ref<Scrivo> _txtTurn;

    Service<MiniGameFrame> _frame;
    Service<Random> _random;
    Service<const DynamicTexts> _texts;
    std::vector<int> _data;
    size_t _pressedIndex = 0;
    bool _playing = true;  // presses are ignored
    int _round = 0;        // since the game was opened
    Motion _turnPop;
};
