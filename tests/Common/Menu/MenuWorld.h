#pragma once
#include "App/GameWorld.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Base/Clock.h"
#include "Engine/Interface/Button.h"
#include "Engine/Scene/Template.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Time/IOnlineTime.h"

// The whole game's services and the menu's, on an empty canvas instead of the menu's pages.
struct MenuWorld : GameWorld
{
    OwnedScope Menu;
    Ref<SceneObject> Page, Dialogs;

    void SetUp() override
    {
        GameWorld::SetUp();
        SetTime(std::chrono::seconds(1714564800));
        Menu = Scope::Open(Running->Project());
        SceneObject& frame =
            Make(R"({"components": [{"type": "Canvas", "Layer": "Interface"}, {"type": "Rectangle"}]})",
                &Get<SceneTree>().Root());
        Page = Get<Assets>().Load<Template>("kit/fill")->Copy(*Menu, frame);
        Dialogs = Get<Assets>().Load<Template>("kit/fill")->Copy(*Menu, frame);
    }
    void TearDown() override { Menu.reset(); }

    SceneObject& Make(const std::string& json, SceneObject* parent = nullptr)
    {
        const Template made("test", Json::Parse(json), Get<ComponentTypes>(), &Get<Assets>());
        return made.Copy(*Menu, parent ? *parent : *Page);
    }
    SceneObject& Copy(const std::string& address) { return Get<Assets>().Load<Template>(address)->Copy(*Menu, *Page); }

    static std::string TextOf(const SceneObject& object, std::string_view path)
    {
        return object.Child(path)->Get<Scrivo>().GetText();
    }
    static void Click(const SceneObject& object, std::string_view path) { object.Child(path)->Get<Button>().Click(); }

    void SetTime(std::chrono::seconds sinceEpoch) { Get<Clock>().Set(UtcTime(sinceEpoch)); }
    void PassTime(std::chrono::seconds time) { Get<Clock>().Set(Get<Clock>().Utc() + time); }
    int64_t Now() { return Get<IOnlineTime>().UtcNowOffset(); }
    UserWallet& Wallet() { return Get<UserWallet>(); }
};
