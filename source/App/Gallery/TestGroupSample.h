#pragma once
#include "Engine/Scene/Component.h"
#include "Engine/Services/Scope.h"
#include <memory>

class Template;

// Shows a template as a player sees it whom the server has put into one group of an A/B test.
class TestGroupSample : public Component
{
public:
    void Started() override;
    void Fields(FieldList& f) override;

private:
    std::string _testName, _groupName;
    AssetRef<Template> _sample;
    OwnedScope _player;
};
