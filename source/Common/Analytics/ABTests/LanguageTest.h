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
    void Init(Language& language, Topic<MenuOpened>& menuOpened, Topic<GameOpened>& gameOpened);

private:
    Language* _language = nullptr;
};
