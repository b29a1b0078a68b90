#pragma once
#include <memory>

struct ExchangeItem;

// A "need" asks for a part of the player's data to be read from the server again. A "done" tells that it was read, or
// changed on the device. An offline-first build holds wallet, profile, events and inventory on the device, so there
// nobody answers their needs.

struct NeedWalletUpdate
{};
struct DoneWalletUpdate
{};

struct NeedUserUpdate
{};
struct DoneUserUpdate
{};

struct NeedEventsUpdate
{};
struct DoneEventsUpdate
{};

struct NeedInventoryUpdate
{};
struct DoneInventoryUpdate
{};

struct NeedBundleUpdate
{};
struct DoneBundleUpdate
{};

struct NeedFriendsUpdate
{};
struct DoneFriendsUpdate
{
    bool LocalChange = false;  // else the list was read again
};

struct NeedExchangesUpdate
{};
struct DoneExchangesUpdate
{
    std::shared_ptr<const ExchangeItem> Item;  // none: the whole inbox may have changed
};

struct NeedTeamUpdate
{};
struct DoneTeamUpdate
{};

struct NeedABTestUpdate
{};
struct DoneABTestUpdate
{};

// The loading at the start has ended, or met a failure.
struct DoneOnlineObjectLoad
{
    bool Successful = false;
};

// Asks for everything that was read to be kept on the device.
struct SaveOfflineData
{};
