#pragma once
#include "Gameplay/Launches/PieceLaunchAnimationHandler.h"
#include "Gameplay/Launches/TargetHold.h"

// A great blast: the wave spreads while the board already fills up behind it.
// The player cannot touch what it will hit.
class BlastLaunchAnimation : public PieceLaunchAnimationHandler
{
public:
    void Fields(FieldList& f) override;

protected:
    virtual int* Count() const = 0;  // of the launches of its kind that are under way
    virtual Vector2 GetCentre(const GridView& grid, const Core::LaunchChange& launch) const = 0;  // cells
    virtual Task<> GetReady(GridView&, LaunchPointer, PieceViewHandle) const { return {}; }
    Task<> Launch(
        GridView& grid, LaunchPointer launch, PieceViewHandle booster, std::shared_ptr<Tasks> beside) override;

private:
    float _speed = 12;  // cells a second
    std::shared_ptr<const AudioPlayer> _launchSFX;
};

class DynamiteLaunchAnimation : public BlastLaunchAnimation
{
protected:
    int* Count() const override;
    Vector2 GetCentre(const GridView& grid, const Core::LaunchChange& launch) const override;
};

// Two discos fly to the middle of the board in the dark; the light comes back from there, and everything goes.
class DiscoDiscoLaunchAnimation : public BlastLaunchAnimation
{
public:
    void Fields(FieldList& f) override;

protected:
    int* Count() const override;
    Vector2 GetCentre(const GridView& grid, const Core::LaunchChange& launch) const override;
    Task<> GetReady(GridView& grid, LaunchPointer launch, PieceViewHandle booster) const override;

private:
    std::shared_ptr<const Template> _dimmer;
};
