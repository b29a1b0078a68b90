#include "PieceWorld.h"

namespace
{
// The files of a designer: every kind can be made, hurt and played with, and every effect goes back by itself.
TEST_F(PieceWorld, EveryKindHasItsLook)
{
    auto& kinds = *Level->Get<Core::BoardAssets>().Pieces;
    int number = 0;
    for (int i = 1; i < EnumLimit<Core::PieceId>; ++i)
    {
        auto id = Core::PieceId(i);
        if (!kinds.Contains(id)) continue;
        EXPECT_TRUE(Level->Get<ItemsCollection>().Contains(id)) << NameOf(id);
        PieceView& view = Create(id, ++number);
        if (auto* motions = view.AnimationController())
            for (auto& [name, state] : NamesOf(PieceAnimation{}).Entries())
                if (motions->Find(PieceAnimation(state))) motions->Play(PieceAnimation(state)).Forget(), Step();
        while (view.Health() && view.Health()->CurrentHealth > 0 && !view.Health()->NeverDestroys())
            view.Health()->Hit();
        view.Owner().Dispose();
    }
    Step(2);
    for (int i = 0; i < EnumLimit<EffectType>; ++i)
        if (PooledEffect* effect = Level->Get<CustomEffectFactory>().Create(EffectType(i)))
        {
            Step(1.2);
            EXPECT_EQ(effect->Owner().IsActive(), !effect->AutoKill) << NameOf(EffectType(i));
        }
        else ADD_FAILURE() << NameOf(EffectType(i));
    EXPECT_EQ(Log.Faults(), "");
}
}  // namespace
