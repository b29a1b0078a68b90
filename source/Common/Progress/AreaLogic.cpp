#include "Common/Progress/AreaLogic.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include <algorithm>

// Preferences: the level at which each sequence was last shown.
constexpr const char* EpisodeShownKey = "EpisodeCompleted";
constexpr const char* AreaShownKey = "AreaCompleted";

static int CompletingLevel(const EventLevelDef& episode)
{
    if (episode.Missions.empty()) throw std::runtime_error("The episode " + episode.Id + " has no area");
    return episode.Missions.back().Count;
}

static auto FirstOpenArea(const EventLevelDef& episode, int level)
{
    return std::ranges::find_if(episode.Missions, [level](const EventMissionDef& area) { return area.Count > level; });
}

void AreaLogic::Initialize()
{
    _tasksEventDef = &_episodeDef->Get();
    LoadArea();
}

void AreaLogic::LoadArea()
{
    _inited = false;
    if (!_tasksEventDef) return;
    ForgetIfAhead(EpisodeShownKey);
    _currentArea = _areasCollection->Item(GetCurrentEpisodeIndex());
    _inited = true;
}

int AreaLogic::GetCurrentEpisodeIndex() const
{
    const auto current = std::ranges::find_if(
        Episodes(), [this](const EventLevelDef& episode) { return Level() < CompletingLevel(episode); });
    return current == Episodes().end() ? 0 : int(current - Episodes().begin());
}

int AreaLogic::GetMergeEpisodeIndex() const
{
    int index = GetCurrentEpisodeIndex();
    while (index > 0 && _areasCollection->AreaList().at(size_t(index)).MergeDataList.empty()) --index;
    return index;
}

const EventMissionDef* AreaLogic::GetCurrentMission()
{
    const EventLevelDef& episode = Episodes().at(size_t(GetCurrentEpisodeIndex()));
    ForgetIfAhead(AreaShownKey);
    auto area = FirstOpenArea(episode, Level());
    if (area == episode.Missions.end()) return nullptr;
    _newAreaLevel = area->Count;
    return &*area;
}

int AreaLogic::GetCurrentMissionIndex(std::string_view episodeId) const
{
    auto episode = std::ranges::find(Episodes(), episodeId, &EventLevelDef::Id);
    if (episode == Episodes().end()) return -1;
    if (episode != Episodes().begin() && Level() < CompletingLevel(episode[-1])) return -1;
    return int(FirstOpenArea(*episode, Level()) - episode->Missions.begin());
}

bool AreaLogic::EpisodeCompleted() const
{
    return std::ranges::count(Episodes(), Level(), CompletingLevel) > 0 && !IsShown(EpisodeShownKey);
}

bool AreaLogic::AreaCompleted() const { return _newAreaLevel == Level() && !IsShown(AreaShownKey); }
void AreaLogic::SetNetEpisodeLoaded() { _preferences->SetInt(EpisodeShownKey, Level()); }
void AreaLogic::SetNewAreaLoaded() { _preferences->SetInt(AreaShownKey, Level()); }

int AreaLogic::Level() const { return (*_userWallet)[BankId::Level]; }

const std::vector<EventLevelDef>& AreaLogic::Episodes() const
{
    if (!_tasksEventDef) throw std::logic_error("The episodes are asked for before the player's data is loaded");
    return _tasksEventDef->Levels;
}

bool AreaLogic::IsShown(const char* shownKey) const { return _preferences->GetInt(shownKey) >= Level(); }

// After a reset of the progress the sequences are shown again.
void AreaLogic::ForgetIfAhead(const char* shownKey)
{
    if (_preferences->GetInt(shownKey) > Level()) _preferences->DeleteKey(shownKey);
}
