#include "Server/Procedures.h"
#include "Server/Competition/Rankings.h"
#include "Server/Competition/SoloTournaments.h"
#include "Server/Competition/TeamBattle.h"
#include "Server/Competition/TeamChest.h"
#include "Server/Player/Accounts.h"
#include "Server/Player/Bundles.h"
#include "Server/Player/Documents.h"
#include "Server/Player/Events.h"
#include "Server/Player/Profiles.h"
#include "Server/Player/Progress.h"
#include "Server/Player/TestGroups.h"
#include "Server/Player/Wallets.h"
#include "Server/Social/Exchanges.h"
#include "Server/Social/Friends.h"
#include "Server/Social/Inventory.h"
#include "Server/Social/Members.h"
#include "Server/Social/Notifications.h"
#include "Server/Social/Teams.h"

namespace Server
{
static const std::map<std::string_view, Procedure> Procedures = {
    {"server_ping", [](Call&) { return std::string(); }},

    {"wallet_get", Wallets::Get},
    {"generic_source", Wallets::Source},
    {"generic_sink", Wallets::Sink},
    {"records_add", Progress::AddRecord},
    {"reset_progress", Progress::Reset},

    {"bundles_get_all", Bundles::GetAll},
    {"bundles_source", Bundles::Source},
    {"bundles_activate", Bundles::Activate},
    {"bundles_reduce_time", Bundles::ReduceTime},
    {"bundles_open", Bundles::Open},
    {"bundles_force_open", Bundles::ForceOpen},

    {"events_get_all", Events::GetAll},
    {"events_get_joinable", Events::GetJoinable},
    {"events_join", Events::Join},
    {"events_claim", Events::Claim},
    {"events_skip_mission", Events::Skip},
    {"prizes_get_pending", Events::GetPendingPrizes},
    {"prizes_claim", Events::ClaimPendingPrizes},

    {"ab_tests_get_all", TestGroups::GetAll},
    {"ab_test_delete_all", TestGroups::LeaveAll},

    {"users_get_profile", Profiles::Get},
    {"users_get_profile_username", Profiles::GetByUsername},
    {"users_change_profile", Profiles::Change},
    {"users_search", Profiles::Search},
    {"google_link", Accounts::LinkGoogle},
    {"facebook_link", Accounts::LinkFacebook},
    {"apple_link", Accounts::LinkApple},

    {"friends_get", Friends::GetAll},
    {"friends_get_one", Friends::GetOne},
    {"friends_get_recommended", Friends::GetRecommended},
    {"notification_send", Notifications::Relay},

    {"teams_create", Teams::Create},
    {"teams_update", Teams::Update},
    {"teams_search", Teams::Search},
    {"teams_get_data", Teams::GetData},
    {"teams_get_current", Teams::GetCurrent},
    {"teams_join", Members::Join},
    {"teams_change", Members::Change},

    {"exchanges_get", Exchanges::GetAll},
    {"gift_request", Exchanges::RequestGift},
    {"gift_send", Exchanges::SendGift},
    {"donate_request", Exchanges::RequestDonation},
    {"donate_send", Exchanges::SendDonation},
    {"inventory_get", Inventory::Get},
    {"inventory_claim", Inventory::Claim},

    {"leaderboard_create", Rankings::Create},
    {"leaderboard_players", Rankings::OfPlayers},
    {"leaderboard_players_id", Rankings::OfChosenPlayers},
    {"leaderboard_teams", Rankings::OfTeams},

    {"level_tournament_get", LevelTournament::Get},
    {"level_tournament_claim", LevelTournament::Claim},
    {"royal_league_get", RoyalLeague::Get},
    {"royal_league_claim", RoyalLeague::Claim},
    {"in_team_tournament_get", TeamChest::Get},
    {"in_team_tournament_open_chest", TeamChest::OpenChest},
    {"in_team_tournament_claim", TeamChest::Claim},
    {"teams_tournament_get", TeamBattle::Get},
    {"teams_tournament_claim", TeamBattle::Claim},
};

std::string RunProcedure(Call& call, std::string_view name)
{
    if (auto found = Procedures.find(name); found != Procedures.end()) return found->second(call);

    bool reads = name.starts_with("get_"), writes = name.starts_with("set_");
    std::string_view id = reads || writes ? name.substr(4) : "";
    if (Documents::Exists(id)) return reads ? Documents::Get(call, id) : Documents::Set(call, id);
    // A tournament's clock is a document to the game, but the server's own always stays.
    if (reads ? call.Defs.Has(id) : call.Defs.IsClock(id)) return call.Defs.Answer(id, call.Now);
    throw Refusal::NotFound("there is no such procedure");
}

std::vector<std::string_view> ProcedureNames()
{
    std::vector<std::string_view> names;
    for (const auto& [name, procedure] : Procedures) names.push_back(name);
    return names;
}
}  // namespace Server
