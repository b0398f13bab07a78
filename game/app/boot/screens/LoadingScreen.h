#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Label;
class Slider;
} // namespace engine

/// Shown until the menu is open: a progress bar, the current task, a tip and the game's version.
class LoadingScreen : public engine::Component {
public:
    engine::Ref<engine::Label> loadingText, tipText, versionText;
    engine::Ref<engine::Slider> bar;
    std::vector<std::string> tips; ///< Text tags.

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnUpdate() override;

private:
    /// The bar never moves back. Without `text`, the screen shows `loading` or `contacting`.
    void UpdateProgress(float progress, const std::string& text);

    std::string LoadingWithDots() const;

    std::string loading, contacting; ///< Shown with an internet connection, and without one.
    float wanted = 0, shown = 0;
    bool saysLoading = true; ///< Set while there is no other text to show.
};
