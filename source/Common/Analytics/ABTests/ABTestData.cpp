#include "Common/Analytics/ABTests/ABTestData.h"
#include "Engine/Base/Clock.h"
#include "Framework/ABTest/ABTests.h"
#include "Framework/Player/PlayerData.h"
#include "Framework/Utility/PlayerPrefsPro.h"

const std::string* ABTestMember::GroupName() const
{
    if (_testName.empty() || _preferences->HasKey(GuestPlayerKey)) return nullptr;
    for (const auto& [id, test] : _abTestList->Active)
        if (test.TestName == _testName && test.IsActive(*_clock)) return &test.GroupName;
    return nullptr;
}
