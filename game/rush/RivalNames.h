#pragma once

#include <string>
#include <vector>

class CatalogCheck;
namespace engine {
class Fields;
}

/// What the rivals of a rush are called.
struct RivalNames {
    std::vector<std::string> botNames;

    static const RivalNames& Current();

    void Describe(engine::Fields& f);
    void Check(CatalogCheck& check) const;
};
