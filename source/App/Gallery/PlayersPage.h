#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Data/Fields.h"
#include "Engine/Scene/Component.h"

class Assets;
class AvatarList;
class TeamLogoSprites;

// Every avatar and team logo, some rows of a ranking with their pop-up, and a picker.
class PlayersPage : public Component
{
public:
    void Created() override;
    void Fields(FieldList& f) override { f.FIELDS(_emblems, _rows); }

private:
    void AddRow(int rank, const std::string& name);
    SceneObject& Copy(const std::string& address, SceneObject& parent);

    Ref<SceneObject> _emblems, _rows;
    Service<Assets> _assets;
    Service<AvatarList> _avatars;
    Service<TeamLogoSprites> _logos;
};
