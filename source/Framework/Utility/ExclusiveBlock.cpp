#include "Framework/Utility/ExclusiveBlock.h"

Task<ExclusiveBlock::Handle> ExclusiveBlock::Lock()
{
    if (_locked)
    {
        if (AbortOnBlock) throw Cancelled{};
        auto turn = std::make_shared<Completion<>>(Life());
        _tasks.push_back(turn);
        co_await turn->Wait();
    }
    _locked = true;
    co_return Handle(*this);
}

void ExclusiveBlock::Release()
{
    _locked = false;
    if (_tasks.empty()) return;
    auto next = std::move(_tasks.front());
    _tasks.pop_front();
    next->Set();
}
