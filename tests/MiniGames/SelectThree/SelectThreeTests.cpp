#include "MiniGames/Arcade/Development/DefaultUI.h"
#include "MiniGames/Arcade/MiniGameWorld.h"
#include "MiniGames/SelectThree/SelectThree.h"

using ThreeAlike = MiniGameWorld;

TEST_F(ThreeAlike, NewCardsAreDealtOnlyAfterTheThirdOfTheAlike)
{
    const auto cards = Enter<SelectThree>("SelectThree").Root->AllInChildren<Button>();
    auto part = [](Button* card, const char* name) -> SceneObject& { return *card->Owner().Child(name); };
    auto marked = [&](const char* mark) {
        return std::ranges::count_if(cards, [&](Button* card) { return part(card, mark).IsActiveSelf(); });
    };

    for (int turn = 0; turn < 20; ++turn)
    {
        std::map<const void*, std::vector<Button*>> byPicture;
        for (Button* card : cards) byPicture[part(card, "Picture").Get<Image>().Shown.get()].push_back(card);
        ASSERT_EQ(byPicture.size(), 7u);
        std::vector<Button*> alike;
        for (const auto& [picture, same] : byPicture)
            if (same.size() == 1) same.front()->Click();
            else alike = same;
        ASSERT_EQ(alike.size(), 3u);
        alike[0]->Click();
        alike[1]->Click();
        EXPECT_EQ(std::pair(marked("Correct"), marked("Wrong")), std::pair(2L, 6L));
        alike[2]->Click();
        EXPECT_EQ(marked("Correct") + marked("Wrong"), 0);
    }
}

TEST_F(ThreeAlike, ALossIsShownUntilTheGameStartsAfresh)
{
    Enter<SelectThree>("SelectThree");
    auto& host = *Find<DefaultUI>();
    const SceneObject& lost = *host.Owner().Child("Lost");
    host.OnLost();
    EXPECT_TRUE(lost.IsActive());
    lost.Child("Card/Retry")->Get<Button>().Click();
    EXPECT_FALSE(lost.IsActive());
}
