#pragma once

#include <vector>

namespace TDCore {

class Unit;

/// The units that a query found, for use within one function. The next list reuses this list's memory, so queries don't
/// allocate. Lists that exist at the same time have separate memory.
class UnitList {
public:
    UnitList() {
        if (spare.empty()) return;
        units.swap(spare.back());
        spare.pop_back();
    }
    ~UnitList() {
        units.clear();
        spare.push_back(std::move(units));
    }
    UnitList(const UnitList&) = delete;

    std::vector<Unit*>& operator*() { return units; }
    std::vector<Unit*>* operator->() { return &units; }
    Unit* operator[](std::size_t index) const { return units[index]; }
    auto begin() const { return units.begin(); }
    auto end() const { return units.end(); }
    std::size_t size() const { return units.size(); }
    bool empty() const { return units.empty(); }

private:
    std::vector<Unit*> units;
    inline static std::vector<std::vector<Unit*>> spare;
};

} // namespace TDCore
