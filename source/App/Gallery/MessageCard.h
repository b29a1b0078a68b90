#pragma once
#include "App/Gallery/Parts/Push/RemotePushPayload.h"
#include "App/Gallery/Parts/Toolkit/ValidatableData.h"
#include "App/Gallery/Parts/Toolkit/ViewPresenterBinder.h"
#include "Engine/Data/Json.h"
#include "Framework/Utility/BundleLoader.h"

class MessagePresenter;
class Scrivo;

// A message as a push service would send it, and the builds that are to show it.
struct SampleMessage : ValidatableData
{
    Json Message;
    void Fields(FieldList& f);
};

// Shows one push message. What it says is up to its presenter.
class MessageCard : public Component
{
public:
    const SampleMessage& Message() const { return Need(_shown, "the message " + _message.path); }
    void Show(const RemotePushPayload& message, const std::string& channel);

    void Created() override;
    void Destroyed() override;
    void Fields(FieldList& f) override;

private:
    BundleLoader _message;
    std::shared_ptr<const SampleMessage> _shown;
    Service<Assets> _assets;
    Ref<Scrivo> _txtTitle, _txtText, _txtOrigin;
    Ref<SceneObject> _developmentOnly;
    ViewPresenterBinder<MessageCard, MessagePresenter> _presenter;
};
