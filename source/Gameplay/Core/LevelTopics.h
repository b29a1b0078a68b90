#pragma once

namespace Core
{
// The messages of a level.

struct OnRandomSeedUpdated {};
}  // namespace Core
