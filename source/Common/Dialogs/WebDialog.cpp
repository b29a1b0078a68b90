#include "Common/Dialogs/WebDialog.h"
#include "Common/Text/FillIn.h"
#include "Engine/Data/Files.h"
#include "Engine/Interface/Rectangle.h"

void WebDialog::Open()
{
    _webView->Listen([this](WebView::Event event, const std::string& message) { OnWebViewEvent(event, message); });
    Vector2 min = _margins->OffsetMin(), max = _margins->OffsetMax();
    WebMargins margins{int(min.X), int(max.Y), int(max.X), int(min.Y)};
    Log::Info("Margin: {0} {1} {2} {3}", margins.Left, margins.Top, margins.Right, margins.Bottom);
    _webView->SetMargins(
        {std::abs(margins.Left), std::abs(margins.Top), std::abs(margins.Right), std::abs(margins.Bottom)});
    _webView->SetTextZoom(100);
    _webView->SetVisibility(true);
    _webView->LoadURL(FillIn(_params.Url.starts_with("http") ? _params.Url : Unpack(), "%20", " "));
}

std::string WebDialog::Unpack() const
{
    Path page;
    for (std::string_view ending : {".jpg", ".js", ".html"})
    {
        std::string name = FillIn(_params.Url, ending, ".html");
        auto bytes = _files->Read(Files::In(_files->Packaged() / "pages", name));
        if (!bytes) throw std::runtime_error("there is no packaged page " + name);
        page = Files::In(_files->Data(), name);
        _files->Write(page, *bytes);
    }
    return "file://" + std::filesystem::absolute(page).string();
}

void WebDialog::Fields(FieldList& f) { f.FIELDS(_webView, _margins); }

void WebDialog::OnWebViewEvent(WebView::Event event, const std::string& message)
{
    static constexpr const char* Lines[] = {"CallFromJS[{0}]", "CallOnError[{0}]", "CallOnHttpError[{0}]",
        "CallOnLoaded[{0}]", "CallOnStarted[{0}]", "CallOnHooked[{0}]"};
    Log::Info(Lines[int(event)], message);
    if (event == WebView::Event::Loaded) _webView->EvaluateJS("callApp('ua=' + navigator.userAgent)");
}
