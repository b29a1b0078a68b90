#pragma once
#include "Engine/Draw/Sprite.h"
#include "Engine/Motion/Skeleton.h"
#include "Gameplay/Pieces/PieceHealth.h"

// A look that follows the health of its piece.
class ChangableOnHealth : public Component
{
public:
    void Created() override;

protected:
    virtual void OnHealthChange(int) {}
};

// A picture for each health. What has none keeps the one before.
class SpritePerHealth : public ChangableOnHealth
{
public:
    void Fields(FieldList& f) override;

private:
    void OnHealthChange(int health) override;
    std::map<int, PictureRef> _sprites;
    Ref<Sprite> _renderer;
};

// A looping clip of a figure for each health, the first for the full one.
class SafeHealth : public ChangableOnHealth
{
public:
    void Fields(FieldList& f) override;

private:
    void OnHealthChange(int health) override;
    struct SafeAnimData
    {
        std::string IdleAnim;
        void Fields(auto& f) { f("IdleAnim", IdleAnim); }
    };
    std::vector<SafeAnimData> SafeAnimDatas;
    Ref<Skeleton> _safeSkeletonAnimation;
};
class BeeNestHealth : public SafeHealth
{};
