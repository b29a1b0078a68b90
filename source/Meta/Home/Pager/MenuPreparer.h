#pragma once
#include "Engine/Scene/Template.h"

class Assets;
class Screen;

// Makes the pictures of the other pages and of the dialogs that are opened most, beside the frames and once the home
// page stands, so that none of them keeps the player waiting.
class MenuPreparer : public Component
{
public:
    void Started() override { Prepare().Forget(); }
    void Fields(FieldList& f) override { f.FIELDS(_pages, _dialogs); }

private:
    Task<> Prepare();

    std::vector<Ref<SceneObject>> _pages;
    std::vector<std::string> _dialogs;  // addresses
    Service<Assets> _assets;
    Service<Screen> _screen;
    std::vector<AssetRef<Template>> _held;
};
