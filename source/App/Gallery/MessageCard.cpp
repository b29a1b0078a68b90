#include "App/Gallery/MessageCard.h"
#include "App/Gallery/Parts/Push/RemotePushManager.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Base/Format.h"

class MessagePresenter
{
public:
    MessagePresenter()
    {
        const RemotePushPayload message(_card->Message().Message.Text(), _defs->GetDef().Channels);
        _card->Show(message, RemotePushManager(*_defs).GetChannelName(message.Channel));
    }

private:
    Service<MessageCard> _card;
    Service<const NotificationDefs> _defs;
};

void SampleMessage::Fields(FieldList& f)
{
    ValidatableData::Fields(f);
    f.FIELDS(Message);
}

void MessageCard::Created()
{
    _shown = _message.GetAsset<SampleMessage>(*_assets);
    _presenter.BindPresenter(*this);
}

void MessageCard::Destroyed() { BundleLoader::UnloadBundle(*_assets, _message.bundleName); }

void MessageCard::Show(const RemotePushPayload& message, const std::string& channel)
{
    _txtTitle->SetText(message.Title.value_or(""));
    _txtText->SetText(message.Text.value_or(""));
    _txtOrigin->SetText(Format("{0}: {1}", channel, message.Type.value_or("")));
    const IValidatableData& meantFor = Message();
    _developmentOnly->SetActive(!meantFor.AllowInNonDevBuilds());
}

void MessageCard::Fields(FieldList& f) { f.FIELDS(_message, _txtTitle, _txtText, _txtOrigin, _developmentOnly); }
