#pragma once
#include "Engine/Interface/Button.h"
#include "Engine/Services/AppEvents.h"

// Opens the privacy policy of whoever runs the game.
class PrivacyController : public Component
{
public:
    std::string Site;  // "https://…"; the operator's

    void ShowPrivacyPolicy();
    void Started() override;
    void Fields(FieldList& f) override;

private:
    Ref<Button> _btnPrivacy;
    OptionalService<Topic<PageRequested>> _pages;
};
