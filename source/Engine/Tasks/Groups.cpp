#include "Engine/Tasks/Groups.h"
#include <memory>

Task<> All(std::vector<Task<>> tasks)
{
    Task<> bad;
    for (Task<>& task : tasks)
    {
        TaskStatus status = co_await task.Ended();
        if (status == TaskStatus::Failed && bad.Status() != TaskStatus::Failed) bad = task;
        if (status == TaskStatus::Cancelled && bad.Status() == TaskStatus::Succeeded) bad = task;
    }
    tasks.clear();  // the failures nobody will see are logged now
    co_await bad;
}

namespace
{

using Place = Completion<size_t>;

Task<> Watch(std::shared_ptr<Place> first, Task<> task, size_t place)
{
    co_await task.Ended();
    first->Set(place);
}

}  // namespace

Task<size_t> Any(std::vector<Task<>> tasks)
{
    if (tasks.empty()) throw std::invalid_argument("any of no tasks");
    auto first = std::make_shared<Place>(CancelToken{});
    for (size_t i = 0; i < tasks.size(); ++i) Watch(first, tasks[i], i).Forget();
    size_t place = co_await first->Wait();
    co_await tasks[place];
    co_return place;
}
