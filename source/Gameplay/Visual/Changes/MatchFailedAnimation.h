#pragma once
#include "Gameplay/Visual/AnimationHandler.h"

// Two pieces that make no match change places and swing back.
class MatchFailedAnimation : public AnimationHandlerOf<Core::MatchFailedChange>
{
public:
    static constexpr float TotalTime = 0.3f;  // seconds
    Core::ChangeType Type() const override { return Core::ChangeType::MatchFailed; }
    void Fields(FieldList& f) override;

protected:
    Task<> Play(GridView& grid, std::shared_ptr<Core::MatchFailedChange> move) override;

private:
    Task<> Show(GridView& grid, std::shared_ptr<Core::MatchFailedChange> move, std::shared_ptr<Tasks> beside) const;
    AssetRef<AudioPlayer> _moveSFX;
};
