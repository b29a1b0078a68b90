#pragma once
#include "Engine/Scene/Template.h"
#include "Engine/Services/Service.h"

class Screen;

// Reads the panels of a level while it begins, one a frame, so that none keeps the player waiting when it opens.
class PanelPreparer : public Object, public IStart
{
public:
    explicit PanelPreparer(std::vector<std::string> addresses) : _addresses(std::move(addresses)) {}
    void Start() override { Prepare().Forget(); }

private:
    Task<> Prepare();

    Service<Assets> _assets;
    OptionalService<Screen> _screen;
    std::vector<std::string> _addresses;
    std::vector<AssetRef<Template>> _held;
};
