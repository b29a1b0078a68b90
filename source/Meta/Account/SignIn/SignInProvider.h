#pragma once
#include "Framework/Users/IUsersApi.h"

// All that differs between the outside services that an account can be linked to.
struct SignInProvider
{
    const char* NameKey;
    Task<ResponseOf<LinkResponseDTO>> (IUsersApi::*Link)(std::string token);
    const char *LoginMark, *PictureMark;  // in the profile's metadata
    const char *FailedKey, *SignedInKey;  // of the toasts
    bool IsReported = false;              // to analytics
    bool BringsFriends = false;
};

inline constexpr SignInProvider GoogleSignIn{"ProviderGoogle", &IUsersApi::GoogleSignIn, "google_login",
    "google_avatar", "CannotConnectToGoogle", "GoogleSignedInSuccessfully", true, false};
inline constexpr SignInProvider FacebookSignIn{"ProviderFacebook", &IUsersApi::FacebookSignIn, "facebook_login",
    "facebook_avatar", "CannotConnectToFacebook", "FacebookSignedInSuccessfully", false, true};
inline constexpr SignInProvider AppleSignIn{
    "ProviderApple", &IUsersApi::AppleSignIn, "apple_login", "", "CannotConnectToApple", "AppleSignedInSuccessfully"};
