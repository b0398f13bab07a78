#pragma once

#include <condition_variable>
#include <deque>
#include <filesystem>
#include <functional>
#include <future>
#include <nlohmann/json.hpp>
#include <thread>

struct sqlite3;

/// The database of the statistics, with its own thread. It handles requests in order. Those that arrive together share
/// one transaction. Rows are flat JSON objects.
class StatDatabase {
public:
    using Row = nlohmann::ordered_json;

    /// Throws if the file can't be opened.
    explicit StatDatabase(const std::filesystem::path& file);
    /// Waits until all requests have been handled.
    ~StatDatabase();

    /// Gives the table exactly this row's columns, and creates it if needed. Columns that remain keep their values.
    void Verify(const std::string& table, Row example);
    void Insert(const std::string& table, Row row);
    /// Returns all rows, oldest first. Columns without a value are left out.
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
