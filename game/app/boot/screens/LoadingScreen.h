#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Label;
class Slider;
} // namespace engine

/// What the player sees until the menu is open: a bar that grows, what is being done, a tip and the game's version.
class LoadingScreen : public engine::Component {
public:
    engine::Ref<engine::Label> loadingText, tipText, versionText;
    engine::Ref<engine::Slider> bar;
    std::vector<std::string> tips; ///< Tags of texts.

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnUpdate() override;

private:
    /// The bar never goes back. Without a text the screen says that it is loading.
    void UpdateProgress(float progress, const std::string& text);

    std::string LoadingWithDots() const;

    std::string loading, contacting; ///< The words for it, with the internet and as long as it isn't reached.
    float wanted = 0, shown = 0;
    bool saysLoading = true; ///< Nobody has anything better to say.
};
