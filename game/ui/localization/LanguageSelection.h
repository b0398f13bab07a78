#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"

/// The list of languages, each under its own name. Choosing one switches the whole game.
class LanguageSelection : public engine::Component {
public:
    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    engine::TemplateName languageButtonTemplate;
    engine::Ref<engine::SceneObject> languageListContent;
};
