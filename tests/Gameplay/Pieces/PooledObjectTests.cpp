#include "Engine/Interface/Group.h"
#include "Engine/Interface/Image.h"
#include "Gameplay/Pieces/PooledObject.h"
#include "PieceWorld.h"

TEST_F(PieceWorld, APooledObjectGetsItsImageAndItsFadeBack)
{
    auto& tree = Level->Get<SceneTree>();
    SceneObject& icon = tree.Make(*Level, tree.Root(), "Icon");
    auto& group = icon.Add<Group>();
    auto& image = tree.Make(*Level, icon, "Picture").Add<Image>();
    PooledObject pooled;
    pooled.Init(icon);

    group.Opacity = image.Filled = 0.25f;
    image.Shown = Level->Get<Assets>().Load<Picture>("kit/cross");
    pooled.Reset();
    EXPECT_EQ(group.Opacity, 1);
    EXPECT_EQ(image.Filled, 1);
    EXPECT_FALSE(image.Shown);
}
