#include "Server/Calls/ServerSettings.h"
#include "Engine/Data/Assets.h"

namespace Server
{
ServerSettings ServerSettings::Read(const Assets& assets)
{
    ServerSettings settings;
    FromJson(settings, assets.ReadJson("server/settings"), Reading("server/settings.json", true));
    const Json network = assets.ReadJson("settings/network"), outside = assets.ReadJson("settings/outside-services");
    settings.Key = network["Key"].AsText();
    settings.TableId = outside["TableId"].AsText();
    settings.TableToken = outside["TableToken"].AsText();
    settings.InvitePage = assets.Read("server/invite", ".html");
    return settings;
}

void ServerSettings::Fields(FieldList& f)
{
    f.FIELDS(SessionSeconds, Location, NewAccountsPerHour, NewAccountsPerNetwork, Version, IsVersionMandatory, Table);
}
}  // namespace Server
