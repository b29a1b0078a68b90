#pragma once
#include "Common/Menu/MenuMessages.h"
#include "Engine/Services/Topic.h"
#include "Meta/Tutorial/MenuTutorial.h"

class AreaLogic;
class LoadingPanel;
class UserEventList;

// Shows the way to the areas after the first level. It leaves no mark: it comes again until the player has moved on.
class TaskTutorial : public MenuTutorial
{
protected:
    virtual bool ExistDoneMission() const;

private:
    bool CheckTutorial() override;

    Service<UserEventList> _events;
};

class TaskButton_TLogic : public TaskTutorial
{
public:
    void Created() override;

private:
    Task<> WaitBeforeShow() override;
    void MarkAsSeen() override { _isSeen = true; }

    Service<LoadingPanel> _loading;
    Service<Topic<MergeScreenClosed>> _mergeScreenClosed;
    bool _isSeen = false;  // since the menu was made
};

// Goes on inside the dialog of an episode's areas.
class TaskDialog_TLogic : public TaskTutorial
{
public:
    void Created() override;

private:
    bool ExistDoneMission() const override;
    Task<> WaitBeforeShow() override;
    Task<> OverrideCloseTask() override;

    Service<const AreaLogic> _areaLogic;
    Service<Topic<NeedTaskUpdate>> _needTaskUpdate;
    bool _isTaskUpdated = false;
};
