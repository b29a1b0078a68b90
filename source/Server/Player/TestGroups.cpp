#include "Server/Player/TestGroups.h"

namespace Server::TestGroups
{
static std::string Draw(Call& call, const ABTestDef& test)
{
    bool isNew = call.Db.Number("SELECT joined FROM players WHERE id = ?1", call.Player) >= test.StartTs;
    if (test.UserType == TestUserType::NewUsers && !isNew) return {};
    auto percent = int64_t(Scramble(call.Player, test.TestName) % 100);
    for (const ABTestGroupDef& group : test.Groups)
        if ((percent -= group.Percent) < 0) return group.GroupName;
    return {};
}

std::string GetAll(Call& call)
{
    UserABTestList list;
    for (const auto& [name, test] : call.Defs.Tests.Tests)
    {
        if (call.Now < test.StartTs || call.Now >= test.EndTs) continue;
        call.Db.Run("INSERT OR IGNORE INTO test_groups VALUES (?1, ?2, ?3)", call.Player, name, Draw(call, test));
        std::string group =
            call.Db.Text("SELECT name FROM test_groups WHERE player = ?1 AND test = ?2", call.Player, name);
        if (!group.empty()) list.Active.Add(name, {name, group, test.EndTs});
    }
    return ToJson(list);
}

std::string LeaveAll(Call& call)
{
    for (const auto& [name, test] : call.Defs.Tests.Tests) Place(call, name, "");
    return {};
}

void Place(Call& call, const std::string& test, const std::string& group)
{
    call.Db.Run("INSERT OR REPLACE INTO test_groups VALUES (?1, ?2, ?3)", call.Player, test, group);
}
}  // namespace Server::TestGroups
