#include "Gameplay/Visual/Changes/NothingAnimation.h"

Task<> NothingAnimation::Play(GridView& grid, std::shared_ptr<Core::NothingChange> change)
{
    auto playing = change->MarkPlaying();
    co_await PlayInParallel(grid, change->SubChanges());
}
