#include "Common/Menu/MenuWorld.h"
#include "Meta/Teams/Chat/SwearController.h"
#include "Meta/Teams/Info/TeamActionPopUp.h"
#include "Meta/Teams/TeamRoles.h"

using TeamActions = MenuWorld;

TEST(TeamRoles, OnlyLeadersActAndOnlyOnThoseBelowThem)
{
    using enum TeamRole;
    // For a leader, a co-leader, a member and a request to join: kick, promote, demote.
    const std::pair<std::optional<TeamRole>, std::string> cases[] = {
        {Leader, "|kd|kp|kp|"}, {CoLeader, "||k|kp|"}, {Member, "||||"}, {JoinRequest, "||||"}, {std::nullopt, "||||"}};
    for (const auto& [viewer, expected] : cases)
    {
        std::string offered;
        for (TeamRole member : {Leader, CoLeader, Member, JoinRequest})
        {
            const MemberActions actions = MemberActions::Of(viewer, member);
            offered += std::string(actions.Kick, 'k') + std::string(actions.Promote, 'p') +
                       std::string(actions.Demote, 'd') + "|";
        }
        EXPECT_EQ(offered, expected);
    }
}

TEST_F(TeamActions, StandAtTheLatestRowHoweverQuicklyItIsTapped)
{
    auto& first = Copy("kit/card").Get<Rectangle>();
    auto& second = Copy("kit/card").Get<Rectangle>();
    second.SetAnchoredPosition({0, -300});
    auto& actions = Copy("teams/info/actions").Get<TeamActionPopUp>();
    actions.Show(TeamRole::Leader, {}, first.Owner());
    Step(30);

    Get<Pointer>().Press({10, 10});
    Step(2);
    Get<Pointer>().Release();
    Step(2);
    actions.Show(TeamRole::Leader, {}, second.Owner());
    Step(30);
    EXPECT_EQ(actions.Owner().Child("PopUp")->Position(), second.Owner().Position());
}

TEST(SwearController, MasksWholeWordsAsTheyAreListed)
{
    const SwearController filter(" darn\r\n\nنادان\n");
    const std::pair<std::string, std::string> cases[] = {{"", ""}, {"  \n ", ""}, {"a  darn cat", "a *** cat "},
        {"Darn darn. darned darn\n", "Darn darn. darned darn\n "}, {"ای نادان", "ای *** "}};
    for (const auto& [typed, sent] : cases) EXPECT_EQ(filter.ValidateInput(typed), sent);
}
