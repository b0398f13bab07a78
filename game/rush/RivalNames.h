#pragma once

#include <string>
#include <vector>

class CatalogCheck;
namespace engine {
class Fields;
}

/// The names of the rivals in a rush.
struct RivalNames {
    std::vector<std::string> botNames;

    static const RivalNames& Current();

    void Describe(engine::Fields& f);
    void Check(CatalogCheck& check) const;
};
