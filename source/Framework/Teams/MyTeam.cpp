#include "Framework/Teams/MyTeam.h"
#include <algorithm>
#include <utility>

const TeamData* MyTeam::JoinedBy(std::string_view userId) const
{
    const TeamMember* member = HasTeam() ? Team->FindMember(userId) : nullptr;
    return member && member->Role != TeamRole::JoinRequest ? Team.get() : nullptr;
}

void MyTeam::PublishChanges()
{
    if (_teamUpdate) _teamUpdate->Publish();
}

void MyTeam::Clear()
{
    State = OnlineObjectState::Failed;
    if (Team) Team->Clear();
}

void MyTeam::Fields(FieldList& f) { f("Team", Team, Replace); }
