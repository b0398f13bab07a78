#pragma once

#include <map>
#include <optional>
#include <string>

/// Changes the scene behind a black screen, and passes parameters to the next one.
class Scenes {
public:
    using Parameters = std::map<std::string, std::string>;

    static void Load(const std::string& scene, std::optional<Parameters> newParameters = std::nullopt);
    static void Load(const std::string& scene, const std::string& paramKey, const std::string& paramValue) {
        Load(scene, Parameters{{paramKey, paramValue}});
    }

    static const std::optional<Parameters>& getSceneParameters() { return parameters; }
    /// Returns an empty string if there is no such parameter.
    static std::string getParam(const std::string& paramKey);
    /// Throws if there is already a parameter with this key.
    static void setParam(const std::string& paramKey, const std::string& paramValue);

private:
    inline static std::optional<Parameters> parameters;
};
