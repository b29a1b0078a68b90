#include "Meta/Teams/Chat/SwearController.h"
#include "Meta/Teams/TeamRoles.h"
#include <gtest/gtest.h>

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

TEST(SwearController, MasksWholeWordsAsTheyAreListed)
{
    const SwearController filter(" darn\r\n\nنادان\n");
    const std::pair<std::string, std::string> cases[] = {{"", ""}, {"  \n ", ""}, {"a  darn cat", "a *** cat "},
        {"Darn darn. darned darn\n", "Darn darn. darned darn\n "}, {"ای نادان", "ای *** "}};
    for (const auto& [typed, sent] : cases) EXPECT_EQ(filter.ValidateInput(typed), sent);
}
