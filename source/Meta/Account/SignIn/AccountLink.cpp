#include "Meta/Account/SignIn/AccountLink.h"
#include "Common/Analytics/AnalyticsManager.h"
#include "Common/Dialogs/Toast.h"
#include "Common/Text/DynamicTexts.h"
#include "Framework/Network/IConnection.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Sync/IStorageSync.h"
#include "Framework/Users/MyProfile.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Meta/Account/AccountRestart.h"

bool AccountLink::HasLink(const SignInProvider& provider) const
{
    return _myProfile->Profile() && _myProfile->Profile()->FindMetaData(provider.LoginMark);
}

Task<AccountLink::Answer> AccountLink::SignIn(SignInProvider provider)
{
    const Ref<ConnectingDialog> waiting = co_await _connectingDialogFactory->Create();
    Task<Answer> link = Link(provider);
    co_await link.Ended();
    if (waiting) waiting->CloseAnimated();
    const Answer answer = co_await std::move(link);
    if (!answer.IsSuccessful()) _toast->Show(_dynamicTexts->GetText("SignInFailed"));
    co_return answer;
}

Task<AccountLink::Answer> AccountLink::Link(SignInProvider provider)
{
    const ResponseOf<std::string> token = co_await _outside->GetToken(provider);
    if (!token.IsSuccessful())
    {
        Log::Warning("LoginError: {0}", token.ErrorMessage());
        if (provider.IsReported) _analytics->SendGoogleLogin();
        _toast->Show(_dynamicTexts->GetText(provider.FailedKey));
        co_return Answer::With({.CustomId = {}, .Status = LinkStatus::NotLinked});
    }

    const Answer answer = co_await (*_usersApi.*provider.Link)(token.Result);
    if (!answer.IsSuccessful()) co_return answer;
    const auto [customId, status] = answer.Result;
    if (status != LinkStatus::NotLinked && customId.empty())
        co_return Response::Error(ResponseException("the link names no account"));

    if (status == LinkStatus::Linked) co_await RecordLink(provider, customId);
    if (status == LinkStatus::SwitchAccount)
        if (const Response switched = co_await _restart->SwitchTo(customId); !switched.IsSuccessful())
            co_return switched;
    if (provider.IsReported) _analytics->SendGoogleLoggedIn();
    co_return answer;
}

Task<> AccountLink::RecordLink(SignInProvider provider, std::string customId)
{
    co_await Caught(_storageSync->OnlineGet(*_myProfile));
    if (UserProfile* profile = _myProfile->Profile())
    {
        profile->AddMetaData(provider.LoginMark, true);
        profile->AddMetaData(IConnection::CustomIdKey, customId);
    }
    _storageSync->Save(*_myProfile).Forget();
    _preferences->SetString(IConnection::CustomIdKey, customId);
    _preferences->Save();
    if (provider.BringsFriends) _needFriends->Publish();
    _toast->Show(_dynamicTexts->GetText(provider.SignedInKey));
}
