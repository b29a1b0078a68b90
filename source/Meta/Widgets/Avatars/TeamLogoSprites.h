#pragma once
#include "Engine/Data/Fields.h"
#include "Meta/Widgets/Avatars/Emblem.h"

// The logos of teams, from assets/avatars/team-logos. A service.
class TeamLogoSprites
{
public:
    struct Entry
    {
        std::string Id;
        Emblem Logo;

        void Fields(FieldList& f) { f.FIELDS(Id, Logo); }
    };

    Emblem NoTeamLogo, DefaultLogo;
    std::vector<Entry> Logos;  // in the order in which they are offered

    const Emblem& operator[](std::string_view id) const { return FindOrDefault(id); }
    const Emblem& GetNoTeamLogo() const { return NoTeamLogo; }
    const Emblem& FindOrDefault(std::string_view id) const
    {
        for (const Entry& entry : Logos)
            if (!id.empty() && entry.Id == id) return entry.Logo;
        return DefaultLogo;
    }

    void Fields(FieldList& f) { f.FIELDS(NoTeamLogo, DefaultLogo, Logos); }
};
