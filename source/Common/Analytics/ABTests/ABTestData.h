#pragma once
#include "Engine/Data/Fields.h"
#include "Engine/Scene/Component.h"
#include <algorithm>

class Clock;
class PlayerPrefsPro;
class UserABTestList;

template <class TIn> struct ABTestGroup
{
    std::string GroupName;
    bool IsDefault = false;  // its players see no change
    std::optional<TIn> Data;
    void Fields(FieldList& f) { f("GroupName", GroupName)("IsDefault", IsDefault)("Data", Data); }
};

// Finds the player's group in one of the server's A/B tests.
class ABTestMember : public Component
{
public:
    void Fields(FieldList& f) override { f("_testName", _testName); }

protected:
    const std::string* GroupName() const;  // none for guests, and while no such test runs

private:
    std::string _testName;
    Service<const UserABTestList> _abTestList;
    Service<const PlayerPrefsPro> _preferences;
    Service<const Clock> _clock;
};

// One value for each group of a test.
template <class TIn> class ABTestData : public ABTestMember
{
public:
    std::optional<TIn> ResolveData() const
    {
        const std::string* name = GroupName();
        if (!name) return std::nullopt;
        auto group = std::ranges::find(_testGroups, *name, &ABTestGroup<TIn>::GroupName);
        return group == _testGroups.end() || group->IsDefault ? std::nullopt : group->Data;
    }
    TIn ResolveData(TIn defaultValue) const { return ResolveData().value_or(std::move(defaultValue)); }

    void Fields(FieldList& f) override
    {
        ABTestMember::Fields(f);
        f("_testGroups", _testGroups);
    }

private:
    std::vector<ABTestGroup<TIn>> _testGroups;
};
