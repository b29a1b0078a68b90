#pragma once
#include "Engine/Motion/Motion.h"
#include "Engine/Scene/Scene.h"
#include "Gameplay/UI/Hints/HintChooser.h"
#include <optional>

class GridView;
class PowerUpTutorialManager;
class TutorialManager;
namespace Core
{
class LevelData;
}

// Shows a possible move to a player who has not made one for a while: three times, and after a pause another one.
class HintManager : public Object, public ITick, public IDispose
{
public:
    enum class HintState : uint8_t { Check, Wait, Create, Show, Playing };

    HintManager();

    HintState State() const { return _hintState; }
    const Core::HintCoordinate* Hint() const { return _hintObj ? &*_hint : nullptr; }  // the one that is seen

    void Tick() override;
    void Dispose() override { DestroyHint(); }

private:
    bool IsPlayerBusy() const;
    void Restart();
    void GetHints();
    void WaitHint();
    void CreateHint();
    void CreateHintBorder();
    Task<> ShowHint(CancelToken token);
    void PlayColorTween(const CancelToken& token);
    void PlayMoveTween();
    void DestroyHint();
    Core::PieceId KindAt(Vector2Int cell) const;

    Service<Scope> _level;
    Service<GridView> _gridView;
    Service<const Core::LevelData> _levelData;
    Service<const TutorialManager> _tutorialManager;
    Service<const PowerUpTutorialManager> _powerUpTutorial;
    const bool _hintActive;  // the player's setting
    HintChooser _chooser;

    HintState _hintState = HintState::Check;
    double _lastMoveTime = 0;  // game seconds
    HintChooser::Hints _hints;
    std::optional<Core::HintCoordinate> _hint;
    int _showTime = 0;          // how often it has been played
    Ref<SceneObject> _hintObj;  // holds its frame
    Motion _push;
    CancelSource _tokenSource;
};
