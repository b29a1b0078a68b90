#include "MiniGames/Arcade/Development/BtnExit.h"
#include "MiniGames/Arcade/Development/MiniGameScriptable.h"

void BtnExit::Created()
{
    Owner().Get<Button>().AddListener([this] { MiniGameScriptable::Show(Owner().In()); }, Life());
}
