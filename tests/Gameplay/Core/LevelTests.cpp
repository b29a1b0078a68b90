#include "Engine/Data/Assets.h"
#include "Gameplay/Core/Catalogues.h"
#include "Gameplay/Core/LevelCheck.h"
#include "Gameplay/Core/LevelData.h"
#include <gtest/gtest.h>

using namespace Core;

struct Authored : testing::Test
{
    Files Place{"", "assets"};
    Assets Source{Place};
    std::shared_ptr<const ItemsDataCollection> Items = Source.Load<ItemsDataCollection>("board/pieces");
};

TEST_F(Authored, EveryLevelCanBeBuilt)
{
    auto levels = Source.In("levels");
    EXPECT_GE(levels.size(), 12u);
    for (const std::string& address : levels) EXPECT_NO_THROW(CheckLevel(*Source.Load<LevelData>(address), *Items)) << address;
}
