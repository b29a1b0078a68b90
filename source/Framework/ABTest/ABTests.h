#pragma once
#include "Framework/SDictionary.h"
#include "Framework/Storage/OnlineStorageObject.h"
#include <vector>

class Clock;
class PlayerPrefsPro;

enum class TestType { Piece, Sound };
const NameTable& NamesOf(TestType);
enum class TestUserType { NewUsers, AllUsers };
const NameTable& NamesOf(TestUserType);

struct ABTestGroupDef
{
    std::string GroupName;
    int32_t Percent = 0;  // of the players
    void Fields(FieldList& f);
};

struct ABTestDef
{
    ABTestDef() = default;
    explicit ABTestDef(const Clock& clock);  // starts and ends now
    std::string TestName, Description;
    ::TestType TestType = ::TestType::Piece;
    TestUserType UserType = TestUserType::NewUsers;
    std::vector<ABTestGroupDef> Groups;
    int64_t StartTs = 0, EndTs = 0;
    void Fields(FieldList& f);
};

class ABTestList : public DefinitionObject
{
public:
    SDictionary<std::string, ABTestDef> Tests;

    std::string DefinitionId() const override { return "ab_tests_defs"; }
    void Fields(FieldList& f) override;
};

// The player's group in one test.
struct UserABTest
{
    std::string TestName, GroupName;
    int64_t EndTs = 0;

    bool IsActive(const Clock& clock) const;
    void Fields(FieldList& f);
};

// The groups that the server told last are kept in the preferences: what a test changes must not change back at each
// start, until the server has answered.
class UserABTestList : public OnlineStorageObject
{
public:
    SDictionary<std::string, UserABTest> Active;

    void Init(PlayerPrefsPro& preferences);

    const std::string* GroupOf(std::string_view testName) const;
    std::string GetRPC() const override { return "ab_tests_get_all"; }
    bool Compress() const override { return false; }
    bool OnlineGet() const override { return true; }
    void Clear() override;  // not ready until the next read
    void PublishChanges() override;
    void Fields(FieldList& f) override;

private:
    static constexpr const char* KeptGroupsKey = "ABTestGroups";
    PlayerPrefsPro* _preferences = nullptr;
};
