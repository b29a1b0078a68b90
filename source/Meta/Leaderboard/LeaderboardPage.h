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
    void Init(MyProfile& profile, DynamicTexts& texts, Language& language);
    void Started() override;
    void Fields(FieldList& f) override;

private:
    void ShowLocalName();

    Ref<TabController> _leaderboardTypeTab, _locationTab;
    std::vector<Ref<Scrivo>> _txtLocalName;  // the tab's label, plain and selected
    MyProfile* _profile = nullptr;
    DynamicTexts* _texts = nullptr;
    Language* _language = nullptr;
};
