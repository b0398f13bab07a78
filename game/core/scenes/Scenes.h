#pragma once

#include <map>
#include <optional>
#include <string>

/// Changes the scene behind a black screen, and hands texts on to the next one.
class Scenes {
public:
    using Parameters = std::map<std::string, std::string>;

    static void Load(const std::string& scene, std::optional<Parameters> newParameters = std::nullopt);
    static void Load(const std::string& scene, const std::string& paramKey, const std::string& paramValue) {
        Load(scene, Parameters{{paramKey, paramValue}});
    }

    static const std::optional<Parameters>& getSceneParameters() { return parameters; }
    /// Empty when there is none of that name.
    static std::string getParam(const std::string& paramKey);
    /// Throws when there is one of that name already.
    static void setParam(const std::string& paramKey, const std::string& paramValue);

private:
    inline static std::optional<Parameters> parameters;
};
