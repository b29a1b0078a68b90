#pragma once
#include "Engine/Interface/Button.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Services/Topic.h"

class CommandLine;
class Language;
class Scrivo;
struct Launch;

// What the gallery tells the program while it takes its own pictures.
struct GalleryTour
{
    std::string Picture;  // to be taken after this frame; empty: none
    bool IsOver = false;
};

// One page for each widget the game has, to be looked at and touched. A page is a template of the folder gallery, and
// lives in a scope of its own.
class Gallery : public Component
{
public:
    void Show(int page);
    Task<> Tour(std::shared_ptr<GalleryTour> tour);  // every page in both languages

    void Started() override;
    void Fields(FieldList& f) override;

private:
    std::vector<std::string> _pages;  // their names
    Ref<Button> _btnBack, _btnNext, _btnLanguage;
    Ref<Scrivo> _txtPlace;
    Service<Language> _language;
    int _shown = 0;
    OwnedScope _page;
};

void AddGalleryComponents(ComponentTypes& types);
void AddGalleryMode(CommandLine& options, Launch& launch);
