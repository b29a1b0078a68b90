#include "Common/Analytics/ABTests/ABTestReporter.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/ABTest/ABTests.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Sync/IStorageSync.h"

Task<> ABTestReporter::Report()
{
    while (!co_await _abTestList->WaitToBeReady(Life()))
    {
        co_await Delay(5, Life());
        _sync->OnlineGet(*_abTestList).Forget();
    }
    _updated->Publish();
}
