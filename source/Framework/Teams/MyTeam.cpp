#include "Framework/Teams/MyTeam.h"
#include <algorithm>
#include <utility>

void MyTeam::Clear()
{
    State = OnlineObjectState::Failed;
    if (Team) Team->Clear();
}

void MyTeam::Fields(FieldList& f) { f("Team", Team, Replace); }
