#pragma once
#include "Engine/Tasks/Task.h"
#include <vector>

// Ends when all have ended; then fails like the first in the list that failed, else is cancelled if one was.
Task<> All(std::vector<Task<>> tasks);

template <class... Ts> Task<> All(Task<Ts>... tasks) { return All(std::vector<Task<>>{std::move(tasks)...}); }

// Ends like the first that ends and answers its place in the list. The others run on.
Task<size_t> Any(std::vector<Task<>> tasks);
