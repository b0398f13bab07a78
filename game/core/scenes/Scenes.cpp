/*
 * Holds one set of parameters for the next scene and starts the fade to it.
 */
#include "game/core/scenes/Scenes.h"

#include "engine/ui/ScreenFade.h"

#include <stdexcept>

static constexpr float transitionSpeed = 1.4f;

void Scenes::Load(const std::string& scene, std::optional<Parameters> newParameters) {
    // Replaces the whole set, even with nothing, so old parameters don't reach the new scene.
    // Anything added with `setParam` before this call is lost.
    parameters = std::move(newParameters);
    engine::ScreenFade::To(scene, {0, 0, 0, 1}, transitionSpeed);
}

std::string Scenes::getParam(const std::string& paramKey) {
    if (!parameters) return {};
    const auto found = parameters->find(paramKey);
    return found != parameters->end() ? found->second : std::string();
}

void Scenes::setParam(const std::string& paramKey, const std::string& paramValue) {
    if (!parameters) parameters.emplace();
    // `emplace` keeps an existing value, so the first one survives the exception.
    if (!parameters->emplace(paramKey, paramValue).second)
        throw std::invalid_argument("The parameter " + paramKey + " is already set");
}
