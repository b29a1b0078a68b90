#pragma once
#include "MiniGames/Arcade/MiniGameBehaviour.h"

class CameraStaticMover;
class ClimbingCamera;
class JumpUpPlayer;
class MiniGameFrame;
class Random;
class ScoreCoins;
class ScoreLine;
class Template;

// A cat climbs a lighthouse ahead of the tide, by one row or by two, and must not land on a row of sea urchins.
class JumpUpManager : public MiniGameBehaviour
{
public:
    static constexpr int RowCount = 30;
    bool Lost = false;  // the run is over, well or badly

    bool IsTrap(int row) const;  // the start is row 0, the summit RowCount + 1
    void OnLost();

    void AddScore(int score) override;
    void Retry() override;
    void Started() override;
    void Fields(FieldList& f) override;

private:
    void BuildTower();
    Task<> StartTide();
    Task<> EndRun();

    Ref<SceneObject> _startPlatform;
    AssetRef<Template> _platformPrefab, _trapPrefab;
    float _yStep = 1;
    Ref<JumpUpPlayer> _player;
    Ref<ClimbingCamera> _camera;
    Ref<CameraStaticMover> _tide;
    Ref<ScoreLine> _txtScore;
    Ref<ScoreCoins> _coins;

    Service<MiniGameFrame> _frame;
    Service<Random> _random;
    std::vector<int> _trapRows;
};
