#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Dialogs/WebView.h"

class Files;
class Rectangle;

// Shows a page of the web, or one that came with the game: a name such as "help.html",
// with a picture and a script beside it.
class WebDialog : public AnimatedUIAsync<WebDialog>
{
public:
    struct Params
    {
        std::string Url;
    };

    void Started() override { Open(); }
    void Fields(FieldList& f) override;

private:
    void Open();
    void OnWebViewEvent(WebView::Event event, const std::string& message);
    std::string Unpack() const;  // a packaged page, to where a web view may read it

    Ref<WebView> _webView;
    Ref<Rectangle> _margins;
    const Params _params = Given();
    Service<Files> _files;
};
