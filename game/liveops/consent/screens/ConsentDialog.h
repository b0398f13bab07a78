#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Label;
}

/// Names those who receive the player's data. Only testers open it.
class ConsentDialog : public engine::Component {
public:
    /// Our own list, and those of a JSON array of records with a "name" that it doesn't cover yet.
    static std::string parseKochavaPartners(const std::string& json);

    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    engine::Ref<engine::Label> GDPRPartnerList;
};
