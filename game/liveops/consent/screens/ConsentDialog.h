#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Label;
}

/// Lists the companies that receive the player's data. Only testers can open it.
class ConsentDialog : public engine::Component {
public:
    /// Returns our own list, plus the names in a JSON array of records that it doesn't contain yet.
    static std::string parseKochavaPartners(const std::string& json);

    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    engine::Ref<engine::Label> GDPRPartnerList;
};
