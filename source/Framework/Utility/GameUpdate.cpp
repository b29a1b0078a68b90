/*
 * Runs a numbered change once per device, storing its marker only after the change returns.
 */
#include "Framework/Utility/GameUpdate.h"

void GameUpdate::ExecuteUpdate()
{
    std::string marker = "GameUpdate" + std::to_string(UpdateNo());
    if (_preferences.HasKey(marker)) return;
    ExecuteUpdateInternal();
    _preferences.SetInt(marker, 1);
    _preferences.Save();
}
