#include "App/Gallery/TestGroupSample.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Scene/Template.h"
#include "Framework/ABTest/ABTests.h"
#include <limits>

void TestGroupSample::Started()
{
    constexpr int64_t Never = std::numeric_limits<int64_t>::max();
    _player = Scope::Open(Owner().In());
    _player->Add<UserABTestList>().Active.Add(_testName, {_testName, _groupName, Never});
    _sample->Copy(*_player, Owner());
}

void TestGroupSample::Fields(FieldList& f) { f.FIELDS(_testName, _groupName, _sample); }
