#include "App/Gallery/Gallery.h"
#include "App/Launch.h"
#include "Common/Text/Language.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Base/CommandLine.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/Template.h"

void Gallery::Started()
{
    auto turn = [this](Button& button, int by) { button.AddListener([this, by] { Show(_shown + by); }, Life()); };
    turn(*_btnBack, -1);
    turn(*_btnNext, 1);
    auto changeLanguage = [this] {
        _language->Select(_language->Code() == "fa" ? "en" : "fa");
        Show(_shown);
    };
    _btnLanguage->AddListener(changeLanguage, Life());
    Show(0);
}

void Gallery::Show(int page)
{
    const int count = int(_pages.size());
    _shown = (page % count + count) % count;
    _page = Scope::Open(Owner().In());
    _txtPlace->SetText(Format("{0}/{1}", _shown + 1, count));
    const std::string address = "gallery/" + _pages[size_t(_shown)];
    try
    {
        Owner().In().Get<Assets>().Load<Template>(address)->Copy(*_page, *Owner().Parent());
    }
    catch (const std::exception& error)  // a faulty page must not keep the tour from ending
    {
        Log::Exception(error, "showing " + address);
    }
}

Task<> Gallery::Tour(std::shared_ptr<GalleryTour> tour)
{
    constexpr double Settling = 1.2;  // seconds until everything has appeared
    co_await NextFrame(Life());
    Owner().SetActive(false);  // its own buttons cover the pages
    for (const char* language : {"fa", "en"})
        for (int page = 0; page < int(_pages.size()); ++page)
        {
            _language->Select(language);
            Show(page);
            co_await Delay(Settling, Life());
            tour->Picture = _pages[size_t(page)] + "." + language;
            co_await NextFrame(Life());
        }
    tour->IsOver = true;
}

void Gallery::Fields(FieldList& f) { f.FIELDS(_pages, _btnBack, _btnNext, _btnLanguage, _txtPlace); }

void AddGalleryMode(CommandLine& options, Launch& launch)
{
    options.Add("--gallery", "", "shows every widget; with --pictures one PNG a page and language", [&launch](auto&) {
        auto tour = std::make_shared<GalleryTour>();
        launch.Begin = [tour, &launch](Scope& project) {
            auto gallery = project.Get<Assets>().Load<Template>("gallery/gallery");
            SceneObject& shown = gallery->Copy(project, project.Get<SceneTree>().Root());
            if (!launch.Pictures.empty()) shown.Get<Gallery>().Tour(tour).Forget();
        };
        launch.NextPicture = [tour] { return std::exchange(tour->Picture, ""); };
        launch.HasEnded = [tour] { return tour->IsOver; };
    });
}
