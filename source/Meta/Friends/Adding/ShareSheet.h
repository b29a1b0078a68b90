#pragma once
#include "Common/Dialogs/AnimatedUI.h"

class DynamicTexts;
class Scrivo;
class Toast;

// The window puts the text on the system's clipboard.
struct CopyRequested
{
    std::string Text;
};

// Stands where a phone would offer its apps for sharing: it shows a message with its link, and copies the link.
class ShareSheet : public AnimatedUIAsync<ShareSheet>
{
public:
    void Offer(const std::string& text, const std::string& link);

    void Fields(FieldList& f) override;

private:
    void Copy(const std::string& link);

    Ref<Scrivo> _txtMessage, _txtLink;
    Ref<Button> _btnCopy;
    Service<Topic<CopyRequested>> _clipboard;
    Service<Toast> _toast;
    Service<DynamicTexts> _texts;
};
