#pragma once
#include "Engine/Interface/Button.h"
#include "Engine/Services/AppEvents.h"

class Text;

struct WebMargins  // in units of the canvas
{
    int Left = 0, Top = 0, Right = 0, Bottom = 0;
};

// The part of a dialog in which the device shows a web page. Where there is no web view this stands in for it: it names
// the page and offers to open it in the browser.
class WebView : public Component
{
public:
    enum class Event : uint8_t { FromPage, Error, HttpError, Loaded, Started, Hooked };
    using Listener = std::function<void(Event event, const std::string& message)>;

    void Listen(Listener listener) { _listener = std::move(listener); }
    void SetMargins(WebMargins margins) { _margins = margins; }
    void SetTextZoom(int percent) { _textZoom = percent; }
    void SetVisibility(bool visible) { Owner().SetActive(visible); }
    void LoadURL(const std::string& address);
    void EvaluateJS(const std::string& script);
    const std::string& Address() const { return _address; }

    void Created() override;
    void Fields(FieldList& f) override;

private:
    void Notify(Event event, const std::string& message) const
    {
        if (_listener) _listener(event, message);
    }

    Ref<Text> _txtAddress;
    Ref<Button> _btnBrowser;
    OptionalService<Topic<PageRequested>> _pages;
    Listener _listener;
    WebMargins _margins;
    int _textZoom = 100;
    std::string _address;
};
