#pragma once

#include <cstring>
#include <functional>
#include <string>
#include <vector>

/// One process is one game, so each task gets a process of its own: without an audience, and with only errors logged.
namespace Workers {

int Cores();

/// What the tasks from 0 on have answered, with at most `jobs` running at once. One that failed has answered nothing.
std::vector<std::string> Run(int tasks, int jobs, const std::function<std::string(int task)>& work);

/// The same for tasks that answer lists of plain records: all of them, in the order of the tasks.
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
