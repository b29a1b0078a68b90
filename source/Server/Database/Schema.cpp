#include "Server/Database/Schema.h"

namespace Server
{
// Times are Unix seconds. An id that players see is never used twice, hence AUTOINCREMENT where rows are deleted.
static constexpr const char* FirstSchema = R"(
CREATE TABLE secrets (name TEXT PRIMARY KEY, value TEXT NOT NULL);

CREATE TABLE players (
    id INTEGER PRIMARY KEY,
    username TEXT NOT NULL UNIQUE,
    display_name TEXT NOT NULL DEFAULT '',
    avatar TEXT NOT NULL DEFAULT '',
    avatar_url TEXT NOT NULL DEFAULT '',
    language TEXT NOT NULL DEFAULT 'en',
    location TEXT NOT NULL,
    time_zone TEXT NOT NULL DEFAULT '',
    joined INTEGER NOT NULL,
    level INTEGER NOT NULL DEFAULT 0,       -- these two mirror the wallet, for rankings
    crowns INTEGER NOT NULL DEFAULT 0,
    last_win INTEGER NOT NULL DEFAULT 0,
    last_request INTEGER NOT NULL DEFAULT 0 -- for lives
);
CREATE INDEX players_by_rank ON players (level DESC, crowns DESC);
CREATE INDEX players_by_local_rank ON players (location, level DESC, crowns DESC);

-- Device ids and outside accounts let their holder sign in, so only their hashes are kept.
CREATE TABLE devices (hash TEXT PRIMARY KEY, player INTEGER NOT NULL) WITHOUT ROWID;
CREATE TABLE links (provider TEXT, hash TEXT, player INTEGER NOT NULL, PRIMARY KEY (provider, hash)) WITHOUT ROWID;
CREATE INDEX links_by_player ON links (player);

-- What is always read and written whole is kept as the JSON of its record.
CREATE TABLE wallets (player INTEGER PRIMARY KEY, record TEXT NOT NULL);
CREATE TABLE events (player INTEGER PRIMARY KEY, record TEXT NOT NULL);
CREATE TABLE documents (player INTEGER, name TEXT, record TEXT NOT NULL, PRIMARY KEY (player, name));
CREATE TABLE bundles (id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL, record TEXT NOT NULL);
CREATE INDEX bundles_by_player ON bundles (player);

CREATE TABLE test_groups (player INTEGER, test TEXT, name TEXT NOT NULL, PRIMARY KEY (player, test)) WITHOUT ROWID;

CREATE TABLE inventory (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    player INTEGER NOT NULL, currency TEXT NOT NULL, amount INTEGER NOT NULL,
    sender INTEGER NOT NULL, created INTEGER NOT NULL
);
CREATE INDEX inventory_by_player ON inventory (player);

CREATE TABLE notifications (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    player INTEGER NOT NULL, code INTEGER NOT NULL, subject TEXT NOT NULL, content TEXT NOT NULL,
    sender INTEGER NOT NULL
);
CREATE INDEX notifications_by_player ON notifications (player);

-- The answers to queued requests, for when one is sent again.
CREATE TABLE answers (
    id INTEGER PRIMARY KEY,
    player INTEGER NOT NULL, request TEXT NOT NULL, status INTEGER NOT NULL, body TEXT NOT NULL,
    UNIQUE (player, request)
);
CREATE INDEX answers_by_player ON answers (player);

CREATE TABLE friends (
    player INTEGER, other INTEGER, state INTEGER NOT NULL, updated INTEGER NOT NULL,
    PRIMARY KEY (player, other)
) WITHOUT ROWID;

CREATE TABLE teams (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    name TEXT NOT NULL, description TEXT NOT NULL, logo TEXT NOT NULL,
    type INTEGER NOT NULL, required_level INTEGER NOT NULL, language TEXT NOT NULL, location TEXT NOT NULL,
    size INTEGER NOT NULL DEFAULT 0,        -- these two are summed from the members, for rankings
    score INTEGER NOT NULL DEFAULT 0
);
CREATE INDEX teams_by_rank ON teams (score DESC);
CREATE INDEX teams_by_local_rank ON teams (location, score DESC);

-- Those who ask to join are here too, with the role of a join request.
CREATE TABLE members (
    player INTEGER PRIMARY KEY,
    team INTEGER NOT NULL REFERENCES teams ON DELETE CASCADE,
    role INTEGER NOT NULL, since INTEGER NOT NULL, helps INTEGER NOT NULL DEFAULT 0
);
CREATE INDEX members_by_team ON members (team, role);

CREATE TABLE messages (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    team INTEGER NOT NULL REFERENCES teams ON DELETE CASCADE,
    code INTEGER NOT NULL, sender INTEGER NOT NULL, content TEXT NOT NULL, created INTEGER NOT NULL
);
CREATE INDEX messages_by_team ON messages (team);

CREATE TABLE exchanges (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    team INTEGER NOT NULL REFERENCES teams ON DELETE CASCADE,
    requester INTEGER NOT NULL UNIQUE, target INTEGER NOT NULL, type INTEGER NOT NULL, currency TEXT NOT NULL,
    amount INTEGER NOT NULL, received INTEGER NOT NULL DEFAULT 0, wanted INTEGER NOT NULL,
    created INTEGER NOT NULL, expires INTEGER NOT NULL
);
CREATE INDEX exchanges_by_team ON exchanges (team);
CREATE TABLE helps (
    exchange INTEGER REFERENCES exchanges ON DELETE CASCADE, player INTEGER, amount INTEGER NOT NULL,
    PRIMARY KEY (exchange, player)
) WITHOUT ROWID;

-- A heat is one table of standings: some players in one period of one tournament. See Competition/Heat.h.
CREATE TABLE heats (
    id INTEGER PRIMARY KEY,
    kind INTEGER NOT NULL, starts INTEGER NOT NULL, ends INTEGER NOT NULL,
    team INTEGER NOT NULL, division INTEGER NOT NULL
);
CREATE INDEX heats_by_team ON heats (kind, ends, team);
CREATE INDEX heats_by_division ON heats (kind, ends, division);
CREATE TABLE scores (
    heat INTEGER, player INTEGER,
    score INTEGER NOT NULL DEFAULT 0, scored INTEGER NOT NULL DEFAULT 0,
    gain INTEGER NOT NULL DEFAULT 0,        -- what a computer player adds in the course of the period
    chests INTEGER NOT NULL DEFAULT 0,      -- a bit for each that was opened
    claimed INTEGER NOT NULL DEFAULT 0,     -- when
    PRIMARY KEY (heat, player)
) WITHOUT ROWID;
CREATE INDEX scores_by_player ON scores (player);

CREATE TABLE leaderboards (name TEXT PRIMARY KEY, creator INTEGER NOT NULL) WITHOUT ROWID;

CREATE TABLE computer_players (
    player INTEGER PRIMARY KEY,
    competes INTEGER NOT NULL DEFAULT 1,
    top_level INTEGER NOT NULL,             -- where it stops, so that all levels keep their neighbours
    next_win INTEGER NOT NULL
);

CREATE TABLE reports (id INTEGER PRIMARY KEY, kind TEXT NOT NULL, body TEXT NOT NULL, received INTEGER NOT NULL);
)";

std::span<const char* const> SchemaSteps()
{
    static constexpr const char* steps[] = {FirstSchema, "CREATE INDEX reports_by_kind ON reports (kind)"};
    return steps;
}
}  // namespace Server
