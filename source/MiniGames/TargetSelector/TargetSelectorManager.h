#pragma once
#include "Engine/Interface/Image.h"
#include "MiniGames/Arcade/MiniGameBehaviour.h"
#include "MiniGames/TargetSelector/TargetSelectorData.h"

class AudioPlayer;
class BaseBoard;
class EffectableButton;
class MiniGameFrame;
class Pointer;
class Random;
class ScoreLine;
class Slider;

// A game of quick eyes: the customer asks for one fruit, which lies once among many others, and will not wait long.
class TargetSelectorManager : public MiniGameBehaviour
{
public:
    void Retry() override;
    void Created() override;
    void Started() override { StartRun().Forget(); }
    void Fields(FieldList& f) override;

private:
    Task<> StartRun();
    void SetNewTarget();
    void SetCell(int id, const PictureRef& sprite);  // none: empty
    Task<> RunTimer(double seconds);
    void CellSelected(int id);
    Task<> OnLost();
    EffectableButton& Cell(int id) const;

    Ref<BaseBoard> _cells;
    int _cellCount = 0;
    Ref<ScoreLine> _text;
    Ref<Image> _targetImage;
    Ref<Slider> _targetProgress;
    std::vector<PictureRef> _sprites;
    TargetSelectorData _data;
    AssetRef<AudioPlayer> _hitSound, _missSound;

    Service<MiniGameFrame> _frame;
    Service<Pointer> _pointer;
    Service<Random> _random;
    std::optional<int> _correctCell;  // none while no round runs
    Motion _progress;
};
