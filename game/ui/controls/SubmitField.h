#pragma once

#include "engine/ui/Label.h"

/// The button on its object can be pressed once a text has more than one letter.
class SubmitField : public engine::Component {
public:
    engine::Ref<engine::Label> text;

    void Describe(engine::Fields& f) override;
    void OnUpdate() override;
};
