#pragma once
#include <cstdint>
#include <filesystem>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

namespace Server
{
struct DatabaseError : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

// The text of a statement. Only a literal converts to it, so nothing that a player sends can become SQL.
struct Sql
{
    consteval Sql(const char* text) : Text(text) {}
    const char* Text;
};

class Database;

// The answer to a query, one row at a time.
class Rows
{
public:
    Rows(Rows&& other) noexcept;
    ~Rows();

    bool Next();  // false after the last
    int64_t Number(int column) const;
    int32_t Int(int column) const;  // capped
    std::string Text(int column) const;

private:
    friend class Database;
    Rows(Database& database, Sql sql);
    void Bind(int place, int64_t number);
    void Bind(int place, std::string_view text);
    template <class E>
        requires std::is_enum_v<E>
    void Bind(int place, E value)
    {
        Bind(place, int64_t(value));
    }

    Database& _database;
    const char* _sql;
    sqlite3_stmt* _statement;
};

struct DatabaseOptions
{
    bool SyncsToDisk = true;      // without it, a power cut can damage the file
    int CacheKilobytes = 16000;   // at most this much of the file is kept in memory
    bool KeepsStatements = true;  // prepared for the next call, which saves it a fraction of a millisecond
};

// An SQLite file with the server's tables. Used by one thread at a time.
class Database
{
public:
    // An empty path keeps everything in memory. A file that cannot be read is left as it is: throws with its place.
    Database(const std::filesystem::path& file, DatabaseOptions options);
    ~Database();
    Database(const Database&) = delete;

    void Sync();  // what was committed outlasts a power cut from now on, unless the options say otherwise

    // Values are whole numbers, enumerations and texts; they fill ?1, ?2 and so on.
    template <class... Values> Rows Query(Sql sql, const Values&... values)
    {
        Rows rows(*this, sql);
        [[maybe_unused]] int place = 0;
        (rows.Bind(++place, values), ...);
        return rows;
    }
    template <class... Values> int Run(Sql sql, const Values&... values)  // how many rows it changed
    {
        Query(sql, values...).Next();
        return Changes();
    }
    template <class... Values> int64_t Insert(Sql sql, const Values&... values)  // the new row's id
    {
        Run(sql, values...);
        return LastId();
    }
    template <class... Values> int64_t Number(Sql sql, const Values&... values)  // 0 without a row
    {
        Rows rows = Query(sql, values...);
        return rows.Next() ? rows.Number(0) : 0;
    }
    template <class... Values> std::string Text(Sql sql, const Values&... values)  // empty without a row
    {
        Rows rows = Query(sql, values...);
        return rows.Next() ? rows.Text(0) : std::string();
    }
    template <class... Values> std::vector<int64_t> Numbers(Sql sql, const Values&... values)
    {
        std::vector<int64_t> numbers;
        for (Rows rows = Query(sql, values...); rows.Next();) numbers.push_back(rows.Number(0));
        return numbers;
    }

private:
    friend class Rows;
    friend class Transaction;
    void Open(const std::filesystem::path& file);
    void CheckPages();
    void Upgrade();
    void ForgetStatements();
    void Close();
    void RunScript(const char* statements);
    int Changes() const;
    int64_t LastId() const;
    [[noreturn]] void Fail() const;

    sqlite3* _handle = nullptr;
    const DatabaseOptions _options;
    std::unordered_map<const char*, std::vector<sqlite3_stmt*>> _idle;  // prepared statements that no Rows uses
};

// Undoes what was done in its time, unless it is committed.
class Transaction
{
public:
    explicit Transaction(Database& database);
    ~Transaction();
    Transaction(const Transaction&) = delete;
    void Commit();

private:
    Database& _database;
};
}  // namespace Server
