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
public:
    void Init(UserEventList& events) { _events = &events; }

protected:
    virtual bool ExistDoneMission() const;

private:
    bool CheckTutorial() override;

    UserEventList* _events = nullptr;
};

class TaskButton_TLogic : public TaskTutorial
{
public:
    void Init(LoadingPanel& loading) { _loading = &loading; }

private:
    Task<> WaitBeforeShow() override;

    LoadingPanel* _loading = nullptr;
};

// Goes on inside the dialog of an episode's areas.
class TaskDialog_TLogic : public TaskTutorial
{
public:
    void Init(const AreaLogic& areaLogic, Topic<NeedTaskUpdate>& needTaskUpdate);

private:
    bool ExistDoneMission() const override;
    Task<> WaitBeforeShow() override;
    Task<> OverrideCloseTask() override;

    const AreaLogic* _areaLogic = nullptr;
    bool _isTaskUpdated = false;
};
