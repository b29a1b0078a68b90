#include "Framework/ABTest/ABTests.h"
#include "Engine/Base/Clock.h"
#include "Engine/Data/EnumTable.h"
#include "Framework/Utility/PlayerPrefsPro.h"

const NameTable& NamesOf(TestType) { return EnumTable<TestType>(); }
const NameTable& NamesOf(TestUserType) { return EnumTable<TestUserType>(); }

ABTestDef::ABTestDef(const Clock& clock) : StartTs(UnixSeconds(clock.Utc())), EndTs(StartTs) {}
bool UserABTest::IsActive(const Clock& clock) const { return UnixSeconds(clock.Utc()) < EndTs; }

void ABTestGroupDef::Fields(FieldList& f) { f("GroupName", GroupName)("Percent", Percent); }
void ABTestDef::Fields(FieldList& f)
{
    f("TestName", TestName)("Description", Description)("TestType", TestType)("UserType", UserType)("Groups", Groups);
    f("StartTs", StartTs)("EndTs", EndTs);
}
void ABTestList::Fields(FieldList& f) { f("Tests", Tests); }
void UserABTest::Fields(FieldList& f) { f("TestName", TestName)("GroupName", GroupName)("EndTs", EndTs); }
void UserABTestList::Fields(FieldList& f) { f("Active", Active, Replace); }

const std::string* UserABTestList::GroupOf(std::string_view testName) const
{
    auto found = Active.find(testName);
    return found == Active.end() ? nullptr : &found->second.GroupName;
}

void UserABTestList::Init(PlayerPrefsPro& preferences)
{
    _preferences = &preferences;
    try
    {
        const std::string kept = preferences.GetString(KeptGroupsKey);
        if (!kept.empty()) FromJson(*this, kept);
    }
    catch (const BadData&)
    {
        preferences.DeleteKey(KeptGroupsKey);
    }
}

void UserABTestList::PublishChanges()
{
    if (_preferences) _preferences->SetString(KeptGroupsKey, ToJson(*this));
}

void UserABTestList::Clear()
{
    State = OnlineObjectState::Failed;
    Active.Clear();
}
