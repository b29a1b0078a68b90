#pragma once
#include "Board/Level/IViewProgressionData.h"
#include "Board/Rules/GridController.h"
#include "Board/Utility/AnimRandom.h"
#include "Common/Analytics/AnalyticsManager.h"
#include "Common/Level/CurrentLevel.h"
#include "Common/Scenes/ILoadingPanel.h"
#include "Common/Scenes/StateManager.h"
#include "Common/ShellMessages.h"
#include "Engine/Services/AppEvents.h"
#include "Gameplay/Pieces/CustomPieceFactory.h"
#include "Gameplay/Pieces/IIngameSoundManager.h"
#include "Gameplay/Pieces/ItemsCollection.h"
#include "Gameplay/Visual/IHistoryPlayer.h"

// What a board view uses of its level.
struct GridViewServices
{
    explicit GridViewServices(Scope& level);

    const Core::LevelData& LevelData;
    Core::GridController& GridController;
    Core::LogicRandom& LogicRandom;
    Core::LockedPiecesInput& LockedPiecesInput;
    const Core::ItemsDataCollection& ItemsDataCollection;
    Core::InstanceNumbers& InstanceNumbers;
    const ::ItemsCollection& ItemsCollection;
    CustomPieceFactory& PieceFactory;
    Core::AnimRandom& Random;
    const ::CurrentLevel& CurrentLevel;
    Topic<Core::BeforeMovePlay>& BeforeMove;
    Topic<Core::AfterMovePlay>& AfterMove;
    Topic<Core::NeedTargetSet>& NeedTargetSet;
    Topic<Core::OnReplayClicked>& OnReplay;

    // A board in a test or a gallery has none of these.
    Topic<::DoneLoadGame>* DoneLoadGame;
    Topic<::DoneLoadGameAnim>* DoneLoadGameAnim;
    Topic<::AppQuitting>* AppQuitting;
    IViewProgressionData* Progression;
    IIngameSoundManager* SoundManager;
    ILoadingPanel* LoadingPanel;
    AnalyticsManager* Analytics;
    IHistoryPlayer* HistoryPlayer;
    StateManager* States;
};
