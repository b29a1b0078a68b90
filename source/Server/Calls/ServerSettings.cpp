#include "Server/Calls/ServerSettings.h"
#include "Engine/Data/Assets.h"

namespace Server
{
ServerSettings ServerSettings::Read(const Assets& assets)
{
    ServerSettings settings;
    FromJson(settings, assets.ReadJson("server/settings"), Reading("server/settings.json", true));
    settings.Key = assets.ReadJson("settings/network")["Key"].AsText();
    return settings;
}

void ServerSettings::Fields(FieldList& f)
{
    f("SessionSeconds", SessionSeconds)("Location", Location);
    f("Version", Version)("IsVersionMandatory", IsVersionMandatory);
    f("TableId", TableId)("TableToken", TableToken)("Table", Table);
}
}  // namespace Server
