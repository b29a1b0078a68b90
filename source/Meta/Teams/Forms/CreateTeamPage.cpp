#include "Meta/Teams/Forms/CreateTeamPage.h"

#include "Common/Dialogs/Toast.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Network/ConnectionType.h"
#include "Common/Network/NetworkCaller.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Data/Fields.h"
#include "Engine/Interface/Button.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/BankItem.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Network/Response.h"
#include "Framework/Offline/OfflineApi.h"
#include "Framework/Offline/OfflineDataValidator.h"
#include "Framework/Teams/ITeamsApi.h"
#include "Framework/Teams/TeamRequests.h"
#include "Meta/Teams/Forms/TeamForm.h"
#include "Meta/Widgets/SocialDialogs.h"
#include <optional>

void CreateTeamPage::Created()
{
    _txtPrice->SetText(std::to_string(TeamPrice));
    OnPress(*_create, [this] { return _socialDialogs->WithName([this] { OnCreateClicked().Forget(); }); });
}

Task<> CreateTeamPage::OnCreateClicked()
{
    if ((*_userWallet)[BankId::Coin] < TeamPrice) co_return _toast->Show(_texts->GetText("NotEnoughMoney"));
    const std::optional<CreateTeamDTO> team = _form->Read();
    if (!team) co_return;

    const Response created =
        co_await _networkCaller->Invoke([&] { return Create(*team); }, ConnectionType::ForceRetryCancel);
    if (!created.IsFault()) _validator->SyncAgain();  // the price is taken, also when the answer was lost
    if (created.IsSuccessful())
        _bankApi->Sink(BankItemsDTO({BankId::Coin, TeamPrice}, ReasonMeta("create_group")), false).Forget();
}

// The server refuses while it has yet to hear of the coins that it is to take.
Task<Response> CreateTeamPage::Create(CreateTeamDTO team)
{
    const bool isServerBehind = _validator->ExistAnyPendingRequest();
    const Response response = co_await Caught(_teamsApi->CreateTeam(team));
    if (!response.IsFault() || !isServerBehind) co_return response;

    const CancelToken waitedEnough = Owner().Loop().After(OfflineApi::RetryPause + 5);
    co_await WaitWhile([&] { return _validator->ExistAnyPendingRequest() && !waitedEnough.IsCancelled(); }, Life());
    co_return co_await Caught(_teamsApi->CreateTeam(team));
}

void CreateTeamPage::Fields(FieldList& f) { f.FIELDS(_form, _create, _txtPrice); }
