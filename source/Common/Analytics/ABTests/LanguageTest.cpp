#include "Common/Analytics/ABTests/LanguageTest.h"
#include "Common/Text/Language.h"

void LanguageTest::Created()
{
    _menuOpened->Subscribe(Life(), [this](const MenuOpened&) { ExecuteTask(); });
    _gameOpened->Subscribe(Life(), [this](const GameOpened&) { ExecuteTask(); });
}

void LanguageTest::ExecuteTask()
{
    const std::string code = ResolveData("");
    if (code == "fa" || code == "en") _language->Select(code);
    else if (!code.empty()) Log::Warning("An A/B test asks for the unknown language {0}", code);
}
