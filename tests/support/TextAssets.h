/*
 * Keeps asset files in memory, so that a test can supply them without writing to the disk. `Add`
 * registers them as one more source of `engine::Assets`.
 */
#pragma once

#include "engine/assets/Assets.h"

#include <map>

/// Provides asset files that a test defines as strings: path and content.
class TextAssets : public engine::AssetSource {
public:
    static void Add(std::map<std::string, std::string> files) {
        engine::Assets::Add(std::make_shared<TextAssets>(std::move(files)));
    }
    explicit TextAssets(std::map<std::string, std::string> files) : files(std::move(files)) {}

    bool Has(const std::string& path) const override { return files.contains(path); }
    // An unknown path gives no value, but an empty file gives an empty string.
    std::optional<std::string> Read(const std::string& path) const override {
        return Has(path) ? std::optional(files.at(path)) : std::nullopt;
    }
    std::vector<std::string> List() const override {
        std::vector<std::string> paths;
        for (const auto& [path, content] : files) paths.push_back(path);
        return paths;
    }

private:
    std::map<std::string, std::string> files;
};
