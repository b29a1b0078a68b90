#pragma once
#include "Engine/Scene/Component.h"

class DynamicTexts;
class Language;
class MyProfile;
class Scrivo;
class TabController;

// The rankings tab of the menu: friends, players or teams, in the world or at home.
class LeaderboardPage : public Component
{
public:
    void Started() override;
    void Fields(FieldList& f) override;

private:
    void ShowLocalName();

    Ref<TabController> _leaderboardTypeTab, _locationTab;
    std::vector<Ref<Scrivo>> _txtLocalName;  // the tab's label, plain and selected
    Service<MyProfile> _profile;
    Service<DynamicTexts> _texts;
    Service<Language> _language;
};
