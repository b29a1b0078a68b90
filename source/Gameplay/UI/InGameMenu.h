#pragma once
#include "Common/Look/DistantScene.h"
#include "Common/Menu/Latest.h"
#include "Common/ShellMessages.h"
#include "Framework/SDictionary.h"
#include "Gameplay/UI/Goals/TargetItem.h"

class HudServices;

// One layout of the panel above the board.
struct TopPanelABTestData
{
    Ref<SceneObject> PanelObject;
    Ref<Rectangle> TargetParentTrans;  // goals stand in it side by side
    Ref<Scrivo> TxtTargetHeader;
    Ref<Scrivo> TxtMoveCount, TxtLastMoveCount, TxtNextMoveCount;  // and what it will be after a move, and was before
    Ref<Timeline> MoveRoll;                                        // from the number before to this one
    Ref<Timeline> FewMoves;                                        // draws the eye to the last moves
    Colour FewMovesTint = White;                                   // of their number, for as long as they are few
    Vector3 TargetScale{1, 1, 1};

    void Fields(auto& f)
    {
        f("panelObject", PanelObject)("targetParentTrans", TargetParentTrans)("txtTargetHeader", TxtTargetHeader);
        f("txtMoveCount", TxtMoveCount)("txtLastMoveCount", TxtLastMoveCount)("txtNextMoveCount", TxtNextMoveCount);
        f("moveRoll", MoveRoll)("fewMoves", FewMoves)("fewMovesTint", FewMovesTint)("targetScale", TargetScale);
    }
};

// The panel above the board: title, goals, remaining moves. Made once and filled anew for every level.
class InGameMenu : public Component
{
public:
    void HideBar();  // what is below the board, when nothing is left to play
    // The goals make room for the coins that the end of a won level brings.
    void ShowCoinTarget(int initialCount);
    const std::vector<Ref<TargetItem>>& Targets() const { return _targets; }
    bool IsCounting() const;  // something flies to the goals
    ::Rectangle& GoalsPanel() const { return *_goalsPanel; }
    Vector3 PlaceOfMoves() const;  // pixels

    void Created() override;
    void Fields(FieldList& f) override;

private:
    void OnLevelDataLoaded(const Core::LevelDataLoaded& loaded);
    Task<> InitializeUI();
    void SetDifficultyPanel();
    void OnMoves(int count, bool isWon);
    Task<> CountBoughtMoves(int count, CancelToken newest);
    void SetMoveCount(int count, bool isWon = false);
    void Refill();

    void GenerateLevelTargets();
    TargetItem& AddTarget(Core::PieceId id, int count, bool animateMove, bool incremental, TargetState state);
    void ArrangeTargets();
    void DestroyTargets();
    void DestroyNotCoinTargets();

    SDictionary<std::string, TopPanelABTestData> _topPanelAB;
    AssetRef<Template> _targetItem;
    float _widestTarget = 150;  // units from one goal to the next, where there is room
    Ref<Scrivo> _txtLevelDiff;
    Ref<SceneObject> _objDiffIcon;
    Ref<DistantScene> _imgBackground;
    Ref<::Rectangle> _goalsPanel;  // the goals with their heading
    Ref<Timeline> _barLeaves;      // the buttons below the board

    Service<HudServices> _services;
    Service<Topic<Core::LevelDataLoaded>> _levelDataLoaded;
    Service<Topic<Core::BeforeMovePlay>> _moveUpdate;
    Service<Topic<Core::OnReplayClicked>> _onReplay;
    Service<Topic<GameOpened>> _gameOpened;
    Service<Topic<MenuOpened>> _menuOpened;
    Service<Language> _language;

    TopPanelABTestData _topPanel;  // the chosen one

    const Core::LevelData* _levelData = nullptr;  // none between levels
    std::vector<Ref<TargetItem>> _targets;
    int _moveCount = 0;  // as shown
    Latest _counting;
};
