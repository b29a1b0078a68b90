#pragma once
#include "Common/Analytics/ABTests/ABTestData.h"
#include "Common/ShellMessages.h"
#include "Engine/Services/Topic.h"

class Language;

// Selects the language of the player's group: when it is asked to, and whenever the scene changes.
class LanguageTest : public ABTestData<std::string>
{
public:
    void ExecuteTask();
    void Created() override;

private:
    Service<Language> _language;
    Service<Topic<MenuOpened>> _menuOpened;
    Service<Topic<GameOpened>> _gameOpened;
};
