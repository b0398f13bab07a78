#pragma once

#include <cstring>
#include <functional>
#include <string>
#include <vector>

/// Runs each task in its own process, because a process can only run one game at a time. Draws nothing and only logs
/// errors.
namespace Workers {

int Cores();

/// Calls `work` for the tasks 0 to `tasks` - 1, at most `jobs` at once, and returns their results in order. The result
/// of a failed task is empty.
std::vector<std::string> Run(int tasks, int jobs, const std::function<std::string(int task)>& work);

/// Works like `Run`, for tasks that return lists of plain records. Returns all records, in the order of the tasks.
template <class T> std::vector<T> Gather(int tasks, int jobs, const std::function<std::vector<T>(int task)>& work) {
    static_assert(std::is_trivially_copyable_v<T>);
    const auto asBytes = [&](int task) {
        const std::vector<T> records = work(task);
        return std::string(reinterpret_cast<const char*>(records.data()), records.size() * sizeof(T));
    };
    std::vector<T> all;
    for (const std::string& bytes : Run(tasks, jobs, asBytes))
        for (std::size_t at = 0; at + sizeof(T) <= bytes.size(); at += sizeof(T))
            std::memcpy(&all.emplace_back(), &bytes[at], sizeof(T));
    return all;
}

} // namespace Workers
