#pragma once
#include "Common/Menu/MenuMessages.h"
#include "Engine/Scene/Component.h"
#include "Engine/Services/Topic.h"

class AreaLogic;
class AreasCollection;
class Button;
class DynamicTexts;
class MergeGridData;
class Scrivo;
class UserWallet;
struct MiniGameStateChanged;

// The head of the merge screen. It chooses the episode that is shown and announces it with ChangeMergeEpisode; an
// episode that has not been reached, or is still to come, is covered by one of its panels.
class MergeParentUI : public Component
{
public:
    static constexpr const char* ComingSoon = "ComingSoon";  // as the EpisodeId of the message

    void InitEpisode(const std::string& initId);  // empty: the player's current episode

    void Created() override;
    void Fields(FieldList& f) override;

private:
    Task<> Turn(int by);  // behind a curtain
    void SwitchTo(int index);
    void FillEpisodeData(int index);
    void SetUI();

    Ref<Scrivo> _episodeName, _txtUnlockLevel;
    Ref<Button> _btnPreviousEpisode, _btnNextEpisode;
    Ref<SceneObject> _previousEpisodeBadge, _nextEpisodeBadge, _lockPanel, _comingSoonPanel, _curtain;

    Service<AreasCollection> _areas;
    Service<DynamicTexts> _texts;
    Service<UserWallet> _wallet;
    Service<const AreaLogic> _areaLogic;
    Service<MergeGridData> _mergeGridData;
    Service<Topic<ChangeMergeEpisode>> _changeEpisodePub;
    Service<Topic<MiniGameStateChanged>> _miniGameState;

    ChangeMergeEpisode _changeEpisode;
    int _turnsTo = 0;  // an episode's index
};
