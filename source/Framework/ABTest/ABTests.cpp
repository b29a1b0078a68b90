#include "Framework/ABTest/ABTests.h"
#include <ctime>

ABTestDef::ABTestDef() : StartTs(std::time(nullptr)), EndTs(StartTs) {}
bool UserABTest::IsActive() const { return std::time(nullptr) < EndTs; }

void ABTestGroupDef::Fields(FieldList& f) { f("GroupName", GroupName)("Percent", Percent); }
void ABTestDef::Fields(FieldList& f)
{
    f("TestName", TestName)("Description", Description)("TestType", TestType)("UserType", UserType)("Groups", Groups);
    f("StartTs", StartTs)("EndTs", EndTs);
}
void ABTestList::Fields(FieldList& f) { f("Tests", Tests, AddTo); }
void UserABTest::Fields(FieldList& f) { f("TestName", TestName)("GroupName", GroupName)("EndTs", EndTs); }
void UserABTestList::Fields(FieldList& f) { f("Active", Active, Replace); }

const std::string* UserABTestList::GroupOf(std::string_view testName) const
{
    auto found = Active.find(testName);
    return found == Active.end() ? nullptr : &found->second.GroupName;
}

void UserABTestList::Clear()
{
    State = OnlineObjectState::Failed;
    Active.Clear();
}
