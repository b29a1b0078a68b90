#pragma once
#include "Framework/Storage/OnlineStorageObject.h"
#include "Framework/Teams/TeamData.h"

// The player's own team, if any.
class MyTeam : public OnlineStorageObject
{
public:
    std::shared_ptr<TeamData> Team;

    bool HasTeam() const { return Team && !Team->Id.empty(); }
    std::string GetRPC() const override { return "teams_get_current"; }
    bool Compress() const override { return false; }
    bool OnlineGet() const override { return true; }
    void Clear() override;
    void Fields(FieldList& f) override;
};
