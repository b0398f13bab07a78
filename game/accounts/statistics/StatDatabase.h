#pragma once

#include <condition_variable>
#include <deque>
#include <filesystem>
#include <functional>
#include <future>
#include <nlohmann/json.hpp>
#include <thread>

struct sqlite3;

/// The file of the statistics, on a thread of its own. It does what is asked in the order of asking, and what comes in
/// one burst in one transaction. Rows are flat JSON objects.
class StatDatabase {
public:
    using Row = nlohmann::ordered_json;

    /// Throws when the file can't be opened.
    explicit StatDatabase(const std::filesystem::path& file);
    /// Finishes what was asked.
    ~StatDatabase();

    /// Gives the table the columns of this row. Old rows stay, with what they have of them.
    void Verify(const std::string& table, Row example);
    void Insert(const std::string& table, Row row);
    /// Oldest first, without the columns that a row has no value in.
    std::future<std::vector<Row>> ReadAll(const std::string& table);

private:
    void Enqueue(std::function<void()> job);
    void Work();
    std::vector<Row> Run(const std::string& statement, const Row& values = Row::object());

    sqlite3* connection = nullptr;
    std::mutex mutex;
    std::condition_variable wakes;
    std::deque<std::function<void()>> jobs;
    bool isClosing = false;
    std::thread worker;
};
