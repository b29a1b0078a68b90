#include "Common/Dialogs/WebView.h"
#include "Engine/Draw/Text.h"

void WebView::Created()
{
    auto openInBrowser = [this] {
        if (_pages && !_address.empty()) _pages->Publish({_address});
    };
    if (_btnBrowser) _btnBrowser->AddListener(openInBrowser, Life());
}

void WebView::LoadURL(const std::string& address)
{
    _address = address;
    if (_txtAddress) _txtAddress->Value = address;
    Notify(Event::Started, address);
    Notify(Event::Loaded, address);
}

void WebView::EvaluateJS(const std::string&) {}  // there is no page to run it in

void WebView::Fields(FieldList& f) { f.FIELDS(_txtAddress, _btnBrowser); }
