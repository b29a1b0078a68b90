#pragma once
#include "MiniGames/Arcade/MiniGameBehaviour.h"
#include "MiniGames/JumpUpDirection/TowerRow.h"

class AudioPlayer;
class Camera;
class CameraStaticMover;
class JumpUpDirectionPlayer;
class MiniGameFrame;
class Particles;
class Rectangle;
class ScoreCoins;
class ScoreLine;
class Template;

// A rabbit hops left and right up a tower of islands and clouds, until the rising view has left it behind.
class JumpUpDirectionManager : public MiniGameBehaviour
{
public:
    static constexpr int RowCount = 60;

    const std::vector<TowerRow>& Rows() const { return _rows; }
    Vector3 GetXPos(int column, float y) const { return {_xCol.at(size_t(column)), y}; }
    Task<> Lost();
    void OnLanded();

    void AddScore(int score) override;
    void Retry() override;
    void Started() override;
    void Update() override;
    void Fields(FieldList& f) override;

private:
    void BuildTower();
    const Template* TemplateOf(TowerCell cell) const;
    Task<> StartDrift();
    Task<> Win();
    bool IsPlayerSeen() const;

    std::vector<float> _xCol;
    float _yStep = 1;
    Ref<SceneObject> _startPlatform;
    AssetRef<Template> _platform, _trap, _cloud;
    AssetRef<AudioPlayer> _lostSound, _wonSound;
    Ref<Particles> _cheer;
    Ref<JumpUpDirectionPlayer> _player;
    Ref<Camera> _camera;
    Ref<CameraStaticMover> _drift;
    Ref<ScoreLine> _txtScore;
    Ref<ScoreCoins> _coins;
    Ref<Rectangle> _btnLeft;  // covers the foot of the view, as its neighbour does

    Service<MiniGameFrame> _frame;
    Service<Random> _random;
    std::vector<TowerRow> _rows;
};
