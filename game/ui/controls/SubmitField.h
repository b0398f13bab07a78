#pragma once

#include "engine/ui/Label.h"

/// Enables the button on this object once `text` has more than one character.
class SubmitField : public engine::Component {
public:
    engine::Ref<engine::Label> text;

    void Describe(engine::Fields& f) override;
    void OnUpdate() override;
};
