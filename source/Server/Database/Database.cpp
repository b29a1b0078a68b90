#include "Server/Database/Database.h"
#include "Engine/Base/Format.h"
#include "Server/Database/Schema.h"
#include "Server/Database/SearchForm.h"
#include <algorithm>
#include <fcntl.h>
#include <sqlite3.h>
#include <sys/stat.h>
#include <system_error>
#include <unistd.h>
#include <utility>

namespace Server
{
Rows::Rows(Database& database, Sql sql) : _database(database), _sql(sql.Text), _statement(nullptr)
{
    auto& idle = database._idle[_sql];
    if (!idle.empty())
    {
        _statement = idle.back();
        idle.pop_back();
    }
    else if (sqlite3_prepare_v3(database._handle, _sql, -1, SQLITE_PREPARE_PERSISTENT, &_statement, nullptr))
        database.Fail();
}

Rows::Rows(Rows&& other) noexcept
    : _database(other._database), _sql(other._sql), _statement(std::exchange(other._statement, nullptr))
{}

Rows::~Rows()
{
    if (!_statement) return;
    sqlite3_reset(_statement);
    _database._idle[_sql].push_back(_statement);
}

void Rows::Bind(int place, int64_t number)
{
    if (sqlite3_bind_int64(_statement, place, number)) _database.Fail();
}

void Rows::Bind(int place, std::string_view text)
{
    const char* bytes = text.empty() ? "" : text.data();  // no address would bind NULL
    if (sqlite3_bind_text64(_statement, place, bytes, text.size(), SQLITE_TRANSIENT, SQLITE_UTF8)) _database.Fail();
}

bool Rows::Next()
{
    int result = sqlite3_step(_statement);
    if (result != SQLITE_ROW && result != SQLITE_DONE) _database.Fail();
    return result == SQLITE_ROW;
}

int64_t Rows::Number(int column) const { return sqlite3_column_int64(_statement, column); }
int32_t Rows::Int(int column) const { return int32_t(std::clamp<int64_t>(Number(column), INT32_MIN, INT32_MAX)); }

std::string Rows::Text(int column) const
{
    auto* bytes = reinterpret_cast<const char*>(sqlite3_column_text(_statement, column));
    return bytes ? std::string(bytes, size_t(sqlite3_column_bytes(_statement, column))) : std::string();
}

static void SearchFormInSql(sqlite3_context* context, int, sqlite3_value** values)
{
    try
    {
        auto* name = reinterpret_cast<const char*>(sqlite3_value_text(values[0]));
        const std::string form = SearchForm(name ? name : "");
        sqlite3_result_text64(context, form.data(), form.size(), SQLITE_TRANSIENT, SQLITE_UTF8);
    }
    catch (const std::exception& error)
    {
        sqlite3_result_error(context, error.what(), -1);
    }
}

Database::Database(const std::filesystem::path& file, DatabaseOptions options) : _options(options)
{
    try
    {
        Open(file);
        if (options.SyncsToDisk) RunScript("PRAGMA synchronous = NORMAL");
        RunScript(Format("PRAGMA cache_size = -{0}", options.CacheKilobytes).c_str());
        CheckPages();
        Upgrade();
    }
    catch (const std::exception& error)
    {
        Close();
        throw DatabaseError(Format("The database {0} cannot be opened: {1}.", file.string(), error.what()));
    }
}

Database::~Database() { Close(); }

static void NeedAccess(const std::filesystem::path& place)  // SQLite only speaks of a disk error
{
    if (access(place.c_str(), R_OK | W_OK)) throw std::system_error(errno, std::generic_category(), place.string());
}

// It holds the key that signs all sessions, so nobody else on the machine may read it. SQLite gives its log the rights
// of the file.
static void MakePrivate(const std::filesystem::path& file)
{
    const std::filesystem::path folder = absolute(file).parent_path();
    create_directories(folder);
    NeedAccess(folder);
    if (!exists(file))  // to close one that is in use would give up its lock
    {
        const int made = open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, S_IRUSR | S_IWUSR);
        if (made >= 0) close(made);
    }
    NeedAccess(file);
    for (const char* ending : {"", "-wal"})
    {
        std::error_code isAbsent;
        permissions(std::filesystem::path(file) += ending, std::filesystem::perms(S_IRUSR | S_IWUSR), isAbsent);
    }
}

void Database::Open(const std::filesystem::path& file)
{
    if (!file.empty()) MakePrivate(file);
    constexpr int Flags = SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOMUTEX;
    if (sqlite3_open_v2(file.empty() ? ":memory:" : file.c_str(), &_handle, Flags, nullptr)) Fail();
    // One server owns the file: a second is refused here, and no transaction pays for locking.
    RunScript("PRAGMA locking_mode = EXCLUSIVE; PRAGMA synchronous = OFF; PRAGMA journal_mode = WAL;"
              "PRAGMA foreign_keys = ON");
    constexpr int Kind = SQLITE_UTF8 | SQLITE_DETERMINISTIC;
    if (sqlite3_create_function_v2(
            _handle, "search_form", 1, Kind, nullptr, SearchFormInSql, nullptr, nullptr, nullptr))
        Fail();
}

// Damage in the middle of the file would otherwise show only when some call meets it.
void Database::CheckPages()
{
    if (Text("PRAGMA quick_check(1)") != "ok") throw DatabaseError("it is damaged");
}

void Database::Upgrade()
{
    auto steps = SchemaSteps();
    auto version = size_t(Number("PRAGMA user_version"));
    if (version > steps.size()) throw DatabaseError("a newer version of the server has written it");
    Transaction transaction(*this);
    for (; version < steps.size(); ++version)
    {
        RunScript(steps[version]);
        RunScript(Format("PRAGMA user_version = {0}", version + 1).c_str());
    }
    transaction.Commit();
}

void Database::ForgetStatements()
{
    for (auto& [sql, statements] : std::exchange(_idle, {}))
        for (sqlite3_stmt* statement : statements) sqlite3_finalize(statement);
}

void Database::Close()
{
    ForgetStatements();
    sqlite3_close(std::exchange(_handle, nullptr));
}

void Database::RunScript(const char* statements)
{
    if (sqlite3_exec(_handle, statements, nullptr, nullptr, nullptr)) Fail();
}

void Database::Sync()
{
    if (_options.SyncsToDisk &&
        sqlite3_wal_checkpoint_v2(_handle, nullptr, SQLITE_CHECKPOINT_PASSIVE, nullptr, nullptr))
        Fail();
}

int Database::Changes() const { return sqlite3_changes(_handle); }
int64_t Database::LastId() const { return sqlite3_last_insert_rowid(_handle); }
void Database::Fail() const { throw DatabaseError(sqlite3_errmsg(_handle)); }

Transaction::Transaction(Database& database) : _database(database) { database.Run("BEGIN IMMEDIATE"); }

Transaction::~Transaction()
{
    if (!sqlite3_get_autocommit(_database._handle))
        sqlite3_exec(_database._handle, "ROLLBACK", nullptr, nullptr, nullptr);
}

void Transaction::Commit()
{
    _database.Run("COMMIT");
    if (!_database._options.KeepsStatements) _database.ForgetStatements();
}
}  // namespace Server
