#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Label;
}

/// Lists the partners that receive the player's data. Only testers can open it.
class ConsentDialog : public engine::Component {
public:
    /// Returns our own list, plus new names from a JSON array of records.
    static std::string parseKochavaPartners(const std::string& json);

    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    engine::Ref<engine::Label> GDPRPartnerList;
};
