#pragma once
#include "Engine/Services/Topic.h"
#include "Framework/Storage/OnlineStorageObject.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Teams/TeamData.h"

// The player's own team, if any.
class MyTeam : public OnlineStorageObject
{
public:
    void Init(Topic<DoneTeamUpdate>& teamUpdate) { _teamUpdate = &teamUpdate; }

    std::shared_ptr<TeamData> Team;

    bool HasTeam() const { return Team && !Team->Id.empty(); }  // also while the player has only asked to join
    const TeamData* JoinedBy(std::string_view userId) const;    // none until that player is a member
    std::string GetRPC() const override { return "teams_get_current"; }
    bool Compress() const override { return false; }
    bool OnlineGet() const override { return true; }
    void PublishChanges() override;
    void Clear() override;
    void Fields(FieldList& f) override;

private:
    Topic<DoneTeamUpdate>* _teamUpdate = nullptr;
};
