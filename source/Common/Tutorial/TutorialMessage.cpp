#include "Common/Tutorial/TutorialMessage.h"
#include "Common/Controls/FadeAway.h"
#include "Common/Tutorial/MoveClearOf.h"

void TutorialMessage::Fields(FieldList& f)
{
    f.FIELDS(_defaultPanel, _callToActionPanel, _messageTrans, _txtMessage, _layoutGroup, _btnCallToAction);
}

void TutorialMessage::Created()
{
    Hide();
    if (_btnCallToAction) _btnCallToAction->AddListener([this] { Dispose(); }, Life());
}

void TutorialMessage::Show(const std::string& message, Vector2 textOffset, bool callToAction)
{
    _defaultPanel->SetActive(!callToAction);
    _callToActionPanel->SetActive(callToAction);
    if (_btnCallToAction) _btnCallToAction->Owner().SetActive(callToAction);
    _messageTrans->SetAnchoredPosition(textOffset);
    _messageTrans->Owner().SetActive(true);
    _txtMessage->SetText(message);
    ForceRefreshLayout();
}

void TutorialMessage::KeepClearOf(const Bounds& pixels) { MoveClearOf(*_messageTrans, pixels); }

void TutorialMessage::Dispose()
{
    if (std::exchange(_isDisposed, true) || !Exists()) return;
    OnDisposed.Publish();
    if (Exists()) FadeAway(Owner());
}
