#pragma once
#include "Common/Analytics/IRemoteValues.h"
#include "Engine/Data/Json.h"
#include "Engine/Services/Service.h"
#include "Engine/Tasks/Task.h"

class Assets;

// Stands in for that service: the values come from an asset.
class AuthoredRemoteValues : public Object, public IRemoteValues
{
public:
    Task<std::optional<Json>> Fetch() override;

private:
    Service<const Assets> _assets;
};
